#include "core/game/AnimationEventManager.h"

#include "stage/scene/Template.h"

namespace abacoro {
namespace {
const ComponentType<AnimationEventManager> type{"AnimationEventManager"};
}
} // namespace abacoro
