#include "core/navigation/TovikAndFriendsAutoSliding.h"

#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace abacoro {
namespace {
const ComponentType<TovikAndFriendsAutoSliding> type{"TovikAndFriendsAutoSliding"};
}

void TovikAndFriendsAutoSliding::activated() { lastActivityTime = world().clock.game; }

void TovikAndFriendsAutoSliding::frame() {
    const double now = world().clock.game;
    if (!world().input.touches().empty() || now - lastActivityTime >= IdleTime) lastActivityTime = now;
}

} // namespace abacoro
