/*
 * Raises one static event when the player beside it finishes, passing that player so listeners can
 * tell which one ended.
 */
#include "outreach/pages/VideoPlayController.h"

#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {
const ComponentType<VideoPlayController> type{"VideoPlayController"};
} // namespace

void VideoPlayController::started() {
    player->finished.subscribe(*this, [this] { OnVideoPlayCompleted.raise(*player); });
}

} // namespace abacoro::outreach
