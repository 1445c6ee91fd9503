// Counts the app's launches for the page about its mission.
#include "base/App.h"
#include "data/Counters.h"

namespace abacoro::outreach {
namespace {

constexpr const char* Launches = "OurMissionAppLaunchCount";

class OurMissionController : public Component {
protected:
    void created() override { countUp(Launches); }
};

const Registered<ScenePart> part{manager<OurMissionController>(ScenePlace::GrownUps, "OurMissionController")};

} // namespace
} // namespace abacoro::outreach
