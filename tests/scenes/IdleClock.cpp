// "idle-for 4": the idle clock began anew so many whole seconds ago.
#include "core/navigation/TovikAndFriendsAutoSliding.h"
#include "stage/base/Probe.h"
#include "stage/scene/World.h"

namespace abacoro {
namespace {

std::string check(std::string_view wanted) {
    const TovikAndFriendsAutoSliding* clock = TovikAndFriendsAutoSliding::existing();
    if (!clock) return "there is no idle clock";
    const std::string idle = std::to_string(int(world().clock.game - clock->lastActivityTime));
    return idle == wanted ? "" : "idle for " + idle;
}
const Probe probe{"idle-for", check};

} // namespace
} // namespace abacoro
