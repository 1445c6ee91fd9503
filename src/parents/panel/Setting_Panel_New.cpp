// The grown-ups' panel: a row of tabs over one sheet, which shows the page of the chosen tab. Only the gate opens it.
// It begins on its home tab, and the back key and the close button lead there before they lead out.
#include <array>

#include "base/InputController.h"
#include "base/Singleton.h"
#include "content/packs/InternetConnectionController.h"
#include "core/game/Speech.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "core/navigation/grownups/GrownUpPanel.h"
#include "core/navigation/grownups/TabRow.h"
#include "core/sharing/NativeReview_Manager.h"
#include "data/Counters.h"
#include "data/GameDataManager.h"
#include "data/Keys.h"
#include "data/ShopController.h"
#include "parents/WavingParent.h"
#include "parents/panel/Prompts.h"
#include "stage/device/Device.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Particles.h"

namespace abacoro::parents {
namespace {

const std::string Panel = "Setting_ScreenNew";
constexpr float CloseBlocks = 0.5f, GateBlocks = 0.7f, RingLasts = 0.6f;
constexpr float FirstWave = 0.5f, Waves = 5, Rests = 5, ReviewCheckAfter = 0.3f, ReviewAfter = 1;
constexpr float RisesFrom = -90;
constexpr float SettlesIn = 0.4f; // a second tap on the gate's last digit must not land on a setting

struct Header {
    PanelScreen screen;
    const char *button, *content;
    Color ring;
    bool inCar;   // it is there on a car's display, too
    bool staysOn; // once shown, its page runs on behind the others
};
constexpr std::array<Header, 4> Headers{{
    {PanelScreen::Home, "Btn_Home", "HomeContent", {0.51f, 0.93f, 0.95f, 1}, true, false},
    {PanelScreen::Settings, "Btn_Settings", "SettingContent", {0.88f, 0.73f, 1, 1}, true, false},
    {PanelScreen::ParentApps, "Btn_ParentApps", "ParentContent", {0.67f, 0.92f, 0.96f, 1}, false, false},
    {PanelScreen::Worksheets, "Btn_Worksheets", "WorkSheetContent", {0.58f, 0.83f, 0.96f, 1}, false, true},
}};
constexpr const Header& Home = Headers[0];

const PanelTab* offered(const Header& header) {
    return Device::isOn("car") && !header.inCar ? nullptr : PanelTab::offered(header.screen);
}

class Setting_Panel_New : public Singleton<Setting_Panel_New> {
public:
    // False on the home tab, where the key closes the panel.
    bool DeviceBackCall() {
        if (shown_ == &Home) return false;
        tab(Home).need<Button>().press();
        return true;
    }

protected:
    void created() override {
        Singleton::created();
        for (const Header& header : Headers) tab(header).setActive(offered(header));
        tabs_->click = [] { Instance().onButtonClickSoundForSetting(); }; // without the ring
        tabs_->OnChosen.subscribe(*this, [this](Node& chosen) {
            for (const Header& header : Headers)
                if (&tab(header) == &chosen) show(header);
        });
        close_->clicked.subscribe(*this, &Setting_Panel_New::onCloseButtonPressed);
        frame_->interactive = frame_->catchesTouches = false;
        frame_->setAnchored({0, RisesFrom});
        moveYTo(*frame_, 0, SettlesIn).ease(Ease::OutCubic).then([this] {
            frame_->interactive = frame_->catchesTouches = true;
        });
        frame_->setOpacity(0);
        fadeTo(*frame_, 1, SettlesIn / 2);
    }
    void activated() override {
        GrownUpPanel::OnClick.subscribe(*this, [this] {
            onButtonClickSoundForSetting();
            BtnClickRingParticle();
        });
        countUp(keys::PanelOpenings);
        start(FatherMotherPosUpdate());
        if (NativeReview_Manager::isOffered()) start(CheckReviewConditions());
        GrownUpPanel::OnFiveStars.subscribe(*this, [this] { start(ShowNativeReviewAfterDelay()); });
    }
    void deactivated() override {
        if (StackManager::Instance().GetPeekScreenName() == "MainScreen") HomeCues::OnNumberHelpDue.raise();
    }
    void destroyed() override { GrownUpPanel::currentActiveScreen.reset(); }

private:
    bool isOnTop() const { return StackManager::isOnTop(node()); }
    Node& tab(const Header& header) const { return tabs_->tab(header.button); }

    Routine FatherMotherPosUpdate() {
        co_await seconds(FirstWave);
        for (;;) {
            start(wave(Father, Waves));
            co_await wave(Mother, Waves);
            co_await seconds(Rests);
        }
    }

    Routine CheckReviewConditions() {
        NativeReview_Manager::Instance().RequestReviewFlow();
        co_await seconds(ReviewCheckAfter);
        const Rating due = ratingDue();
        if (due == Rating::InStore) NativeReview_Manager::Instance().DisplayReviewConditions(ReviewAfter);
        if (due != Rating::Stars) co_return;
        co_await seconds(ReviewAfter);
        if (isOnTop() && !isCallPending("Close")) StackManager::Instance().SpawnUIScreen(StarScreen);
    }

    // Without the store's sheet, the store page takes its place.
    Routine ShowNativeReviewAfterDelay() {
        co_await seconds(ReviewAfter);
        if (!InternetConnectionController::IsInternetAvailable()) co_return;
        NativeReview_Manager& reviews = NativeReview_Manager::Instance();
        reviews.DisplayReviewConditions(0, ShopController::detectedCountryCode != "IN" && !reviews.isRequestSuccess);
    }

    void show(const Header& chosen) {
        shown_ = &chosen;
        GrownUpPanel::currentActiveScreen = chosen.screen;
        for (const Header& header : Headers) {
            const bool isChosen = &header == &chosen;
            Node& content = room_->need(header.content);
            content.setOpacity(isChosen ? 1 : 0);
            content.catchesTouches = content.interactive = isChosen;
            if (isChosen || !header.staysOn) content.setActive(isChosen);
        }
        Ad_icon->setActive(chosen.screen == PanelScreen::ParentApps);
        Node& page = room_->need(chosen.content).need("Page");
        if (const PanelTab* tab = offered(chosen); tab && page.childCount() == 0) spawn(tab->page, page);
    }

    void onCloseButtonPressed() {
        if (!InputController::canInput()) return;
        onButtonClickSoundForSetting();
        InputController::DisableInputForDelay(CloseBlocks);
        GameUIController::Instance().Object_Scale_Animation(&close_->node());
        if (shown_ != &Home) return tabs_->choose(tab(Home));
        frame_->interactive = false;
        call("Close", CloseBlocks, [this] {
            frame_->interactive = true;
            if (isOnTop()) StackManager::Instance().OnBackButtonPressed(true);
        });
    }

    void onButtonClickSoundForSetting() { Speech(*this).effect("topPanelClick"); }

    void BtnClickRingParticle() {
        const std::vector<Touch>& touches = world().input.touches();
        if (touches.empty() || !shown_) return;
        const Ref<Node> ring = spawn("Objects/Particles/Panel/ClickRing", node());
        ring->setPosition(touches.back().position);
        ring->need<Particles>().tint = shown_->ring;
        call("removeRing", RingLasts, [ring] { ring->destroy(); });
    }

    Child<Node> frame_{this, "Frame"}, room_{this, "Frame/Room"};
    Child<Node> Ad_icon{this, "Frame/Headers/Btn_ParentApps/Ad_icon"};
    Child<TabRow> tabs_{this, "Frame/Headers"};
    Child<Figure> Father{this, "Frame/Parents/Father"}, Mother{this, "Frame/Parents/Mother"};
    Child<Button> close_{this, "Frame/btn_Close"};
    const Header* shown_ = nullptr;
};

const ComponentType<Setting_Panel_New> type{"Setting_Panel_New"};

const Registered<BackKeyRow> back{{.place = 12, .act = [](const std::string& top) {
                                       if (top != Panel) return false;
                                       StackManager::OnBeforeBack.raise();
                                       return Setting_Panel_New::Instance().DeviceBackCall();
                                   }}};

// ---- the ways in

void openPanel() {
    closeGate();
    StackManager::Instance().SpawnUIScreen(Panel);
}

// Now and then the settings ask whether the grown-up would tell others of the app.
void countAndOpenPanel() {
    const int passes = Storage::getInt("LaunchCountUpdate") + 1;
    Storage::set("LaunchCountUpdate", passes);
    if (passes == 2 || passes == 5 || passes == 8 || passes % 12 == 0) ConstantData::isShareKidsPopupOn = true;
    InputController::DisableInputForDelay(GateBlocks);
    openPanel();
}

const Registered<GateTarget> home{{Target::Home, openPanel}}, settings{{Target::SettingScreen, countAndOpenPanel}},
    moreApps{{Target::MoreApps, countAndOpenPanel}}, shop{{Target::ShopScreen, countAndOpenPanel}};

} // namespace
} // namespace abacoro::parents
