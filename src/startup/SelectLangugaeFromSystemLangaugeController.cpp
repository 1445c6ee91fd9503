#include "startup/SelectLangugaeFromSystemLangaugeController.h"

#include <climits>

#include "base/App.h"
#include "stage/device/Storage.h"

namespace abacoro::startup {

namespace {
const Registered<ScenePart> part{manager<SelectLangugaeFromSystemLangaugeController>(
    ScenePlace::PlayerData - 1, "SelectLangugaeFromSystemLangaugeController")};

int raised(const char* key) {
    const int count = std::min(Storage::getInt(key), INT_MAX - 1) + 1;
    Storage::set(key, count);
    return count;
}
} // namespace

void SelectLangugaeFromSystemLangaugeController::created() {
    Singleton::created();
    LaunchCountForInitalHelp = raised("CurrentLaunchCountForInitalHelp");
    raised("Shop_CurrentLaunchCountForInitalHelp"); // the about page has its own
}

} // namespace abacoro::startup
