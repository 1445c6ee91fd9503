// Lets a grown-up take side buttons off the home screen of the child who plays. A switch that is on means "hidden".
#include "content/locale/LocalizationExtention.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/grownups/SettingsLink.h"
#include "data/ConstantData.h"
#include "data/GameDataManager.h"
#include "data/Keys.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"

namespace abacoro::parents {
namespace {

constexpr float BlinkSeconds = 0.8f;

struct SideButton {
    const char* row;
    bool* isShown;
    bool (*exists)() = [] { return true; }; // what the home screen never shows has no row
};
constexpr SideButton SideButtons[] = {{"IsMoreBtn", &ConstantData::isMoreApps, HomeCues::hasShopButton},
                                      {"IsOurStorybtn", &ConstantData::isOurStory},
                                      {"IsTovikRoombtn", &ConstantData::isTovikRoom}};

class HideMainScreenButtons : public Component {
protected:
    void created() override {
        for (const SideButton& button : SideButtons) {
            Toggle& hides = sheet_->need<Toggle>(button.row);
            hides.node().setActive(button.exists());
            hides.changed.subscribe(*this, [&button](bool hidden) { onSwitch(button, hidden); });
        }
        sheet_->need<Arrangement>().arrange();
        window_->setSize(sheet_->size());
        closeAtTap(*close_, SheetCloses);

        const char* story = GameUIController::IsMessageForAdultsEnable() ? "For_Parents" : "txtOurStorySettingsNew";
        LocalizationExtention::setFormattedTextWithID(*Text1, "txt_Buttons_Hide",
                                                      {"###", LocalizationExtention::GetTextFromID(story)});
        const bool hasRoom = Storage::getInt(keys::HouseFetched) == 1;
        room_->need("DownloadIconTovikRoom").setActive(!hasRoom);
        room_->need("AlertIConTovikRoom").setActive(hasRoom && Storage::getInt(keys::HouseSeen) == 0);
    }

    void activated() override {
        Storage::set(keys::ShopBeginsWithToys, 0);
        GameDataManager::OnLoadUser.subscribe(*this, &HideMainScreenButtons::SetToggleValue);
        SetToggleValue();
        if (ConstantData::ActiveTheme == Themes::TovikRoomChristmas) start(PlayTovikRoomLightAnimation());
    }

private:
    void SetToggleValue() {
        for (const SideButton& button : SideButtons) {
            Toggle& toggle = sheet_->need<Toggle>(button.row);
            toggle.set(!*button.isShown);
        }
    }

    static void onSwitch(const SideButton& button, bool hidden) {
        if (hidden != *button.isShown) return; // it was only brought up to date
        AudioManager::Instance().PlayButtonClickSound();
        ConstantData::keep(*button.isShown, !hidden);
        HomeCues::OnSideButtonsChosen.raise();
    }

    Routine PlayTovikRoomLightAnimation() {
        for (bool lit = true;; lit = !lit) {
            co_await seconds(BlinkSeconds);
            room_->need("_light2").setActive(lit);
        }
    }

    Child<Node> window_{this, "WindowContent"}, sheet_{this, "WindowContent/Sheet"};
    Child<Node> room_{this, "WindowContent/Sheet/IsTovikRoombtn"};
    Child<Text> Text1{this, "WindowContent/Sheet/IsOurStorybtn/Face/Text"};
    Child<Button> close_{this, "WindowContent/btn_Close"};
};

const ComponentType<HideMainScreenButtons> type{"HideMainScreenButtons"};
const Registered<SettingsLink> link{{.place = 3,
                                     .name = "HideButtons",
                                     .icon = "Texture/Settings/buttons",
                                     .textId = "txt_Settings_Buttons",
                                     .isPerChild = true,
                                     .open = [] { StackManager::Instance().SpawnUIScreen("HideMainScreenButtons"); },
                                     .blockSeconds = 0.9f}};

} // namespace
} // namespace abacoro::parents
