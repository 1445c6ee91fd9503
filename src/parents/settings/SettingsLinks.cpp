// The rows of the settings tab that only open something.
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/SettingsLink.h"
#include "core/sharing/NativeShareController.h"
#include "data/Addresses.h"
#include "data/GameDataManager.h"

namespace abacoro::parents {
namespace {

std::function<void()> opens(std::string screen) {
    return [screen] { StackManager::Instance().SpawnUIScreen(screen); };
}

const Registered<SettingsLink> report{{.place = 1,
                                       .name = "ViewReportCard",
                                       .icon = "Texture/Settings/report",
                                       .textId = "txt_Settings_Report",
                                       .isPerChild = true,
                                       .open = opens("ReportCard")}};
const Registered<SettingsLink> games{{.place = 2,
                                      .name = "ChooseGames",
                                      .icon = "Texture/Settings/games",
                                      .textId = "txt_Settings_Games",
                                      .isPerChild = true,
                                      .open = opens("VisibleMode")}};
const Registered<SettingsLink> question{{.place = 4,
                                         .name = "ChooseQuestion",
                                         .icon = "Texture/Settings/question",
                                         .textId = "txt_Settings_Question",
                                         .open = opens("ModifyGrownUpScreen"),
                                         .blockSeconds = 0.9f}};
const Registered<SettingsLink> moreApps{{.place = 6,
                                         .name = "MoreApps",
                                         .icon = "Texture/Settings/more_apps",
                                         .textId = "txt_Settings_MoreApps",
                                         .isOffered = [] { return hasAddressOfKind("app"); },
                                         .open = opens("MoreApps")}};
const Registered<SettingsLink> share{{.place = 7,
                                      .name = "Share",
                                      .icon = "Texture/Settings/share",
                                      .textId = "txt_Settings_Share",
                                      .isOffered = [] { return GameDataManager::Instance().IsNativeShareEnable(); },
                                      .open = [] { NativeShareController::Instance().onNativeShare(); }}};

} // namespace
} // namespace abacoro::parents
