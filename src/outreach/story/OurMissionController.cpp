// Counts the app's launches for the page about its mission.
#include "base/App.h"
#include "stage/device/Storage.h"

namespace abacoro::outreach {
namespace {

constexpr const char* Launches = "OurMissionAppLaunchCount";

class OurMissionController : public Component {
protected:
    void created() override { Storage::set(Launches, Storage::getInt(Launches) + 1); }
};

const Registered<ScenePart> part{manager<OurMissionController>(ScenePlace::GrownUps, "OurMissionController")};

} // namespace
} // namespace abacoro::outreach
