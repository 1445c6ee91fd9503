// The first tab of the grown-ups' panel: the founder's message, spoken or written, a carousel, and a column of
// buttons. A button that would lead nowhere is not shown, and Tovik stands in the room that the others leave.
#include <algorithm>
#include <optional>

#include "base/InputController.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/English.h"
#include "content/locale/LocaleManager.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/Notices.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpPanel.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/sharing/NativeReview_Manager.h"
#include "core/sharing/NativeShareController.h"
#include "core/sharing/OurStoryDownloadController.h"
#include "data/Addresses.h"
#include "data/GameDataManager.h"
#include "data/Keys.h"
#include "data/ShopController.h"
#include "parents/home/SpokenMessages.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"

namespace abacoro::parents {
namespace {

// Delays of GameUIController::press, which adds 0.35 s.
constexpr float LinkDelay = 0.05f, PopupDelay = 0.4f;
constexpr float ReviewAfter = 0.5f, ReviewBlocks = 4, OfflineBlocks = 1;
constexpr float TovikNeeds = 125, TovikFills = 330, BalloonsNeed = 540; // of the column's height

const std::string GifScreen = "Animatedgifs_Popup";

bool canShare() { return GameDataManager::Instance().IsNativeShareEnable(); }
// The share button is a small one among the maker's pages, or a wide one if there are none.
bool hasSocialPages() {
    constexpr const char* Pages[]{"instagram", "facebook", "twitter", "pinterest"};
    return canShare() && std::ranges::any_of(Pages, [](const char* page) { return !address(page).empty(); });
}
void share() { NativeShareController::Instance().onNativeShare(); }
bool hasStory() {
    return GameUIController::IsOurstoryVideoEnable() && OurStoryDownloadController::Instance().isOffered();
}

void rate() {
    NativeReview_Manager::want();
    const bool isOnline = isOnlineElseTell();
    InputController::DisableInputForDelay(isOnline ? ReviewBlocks : OfflineBlocks);
    if (isOnline) NativeReview_Manager::Instance().DisplayReviewConditions(ReviewAfter, true);
}

void OurStoreCalled() {
    if (!OurStoryDownloadController::Instance().watch()) return;
    // The panel counts itself again when the film has ended.
    Storage::set(keys::PanelOpenings, Storage::getInt(keys::PanelOpenings) - 1);
}

void onYoutubeVideoButtonClicked() {
    if (isOnlineElseTell()) OurStoryDownloadController::Instance().getYoutubeLink();
}

struct Action {
    const char* button;
    const char* needs = nullptr; // an address
    bool (*isOffered)() = nullptr;
    void (*act)() = nullptr; // without one, the address is opened
    float blocks = 0.5f;
    std::optional<float> delay = LinkDelay; // without one, it acts at once
    bool pauses = true;                     // a message that is playing

    bool leadsSomewhere() const { return (!needs || !address(needs).empty()) && (!isOffered || isOffered()); }
};

const Action Actions[] = {
    {.button = "btnRateUs",
     .isOffered = NativeReview_Manager::isOffered,
     .act = rate,
     .blocks = 0,
     .delay = PopupDelay},
    {.button = "btnOurstory", .isOffered = hasStory, .act = OurStoreCalled},
    {.button = "translationFeedback",
     .needs = "translationFeedback",
     .isOffered = [] { return !isEnglish(); },
     .act = [] { StackManager::Instance().SpawnUIScreen("TranslationFeedback"); },
     .blocks = 0.3f,
     .delay = 0.3f,
     .pauses = false},
    {.button = "btnPrintable", .needs = "colouringPages"},
    {.button = "btnVideos", .needs = "videoChannel", .act = onYoutubeVideoButtonClicked, .delay = std::nullopt},
    {.button = "btnGifs",
     .needs = "gifs",
     .act = [] { StackManager::Instance().SpawnUIScreen(GifScreen); },
     .blocks = 1,
     .delay = PopupDelay},
    {.button = "Share", .isOffered = [] { return canShare() && !hasSocialPages(); }, .act = share},
    {.button = "SocialPanel/Instagram", .needs = "instagram"},
    {.button = "SocialPanel/Facebook", .needs = "facebook"},
    {.button = "SocialPanel/Twitter", .needs = "twitter"},
    {.button = "SocialPanel/Pinterest", .needs = "pinterest"},
    {.button = "SocialPanel/Youtube", .needs = "videoChannel"},
    {.button = "SocialPanel/General", .act = share},
    {.button = "btn_ShopTShirt", .needs = "shop", .blocks = 0.9f, .delay = PopupDelay, .pauses = false},
    {.button = "btn_ShopBook", .needs = "shopBooks", .blocks = 0.9f, .delay = PopupDelay, .pauses = false},
};

class Setting_Home : public Component {
protected:
    void created() override {
        for (const Action& action : Actions)
            button(action).need<Button>().clicked.subscribe(*this, [this, &action] { press(action); });
    }
    void activated() override {
        UpdateRightSizeButtonsVisibility();
        UpdateTextOrrin();
        // With the voices switched off, a recording would run without a sound.
        const bool isSpoken = GameUIController::isSpeechAvailable() && AudioManager::Instance().isSoundEnabled();
        goSpeechAudio->node().setActive(isSpoken);
        goSpeechText->setActive(!isSpoken);
        LocaleManager::OnLocaleChangedEvent.subscribe(*this,
                                                      [this](const Locale&) { UpdateRightSizeButtonsVisibility(); });
    }
    void frame() override {
        const float spare = goSpeechText->rect().h - letter_->size().y;
        bar_->setActive(spare < 0);
        img_bottom->setActive(!goSpeechText->isSwitchedOn() || spare >= img_bottom->size().y);

        const float room = column_->rect().h - buttons_->size().y;
        tovik_->setActive(room >= TovikNeeds);
        balloons_->setActive(room >= BalloonsNeed);
        tovik_->setScale(std::clamp(room, TovikNeeds, TovikFills) / TovikFills);
    }

private:
    Node& button(const Action& action) const {
        Node* const inColumn = buttons_->find(action.button);
        return inColumn ? *inColumn : shopButtons_->need(action.button);
    }

    void UpdateRightSizeButtonsVisibility() {
        for (const Action& action : Actions) button(action).setActive(action.leadsSomewhere());
        SocialPanel->node().setActive(hasSocialPages());
        SocialPanel->reversed = ArabicLanguageController::IsArabicLanguage;
    }

    void UpdateTextOrrin() {
        signature_->setActive(!LocaleManager::IsShortContent());
        txt_dearparents->setActive(LocaleManager::IsShortContent());
    }

    void press(const Action& action) {
        const auto act = [&action] {
            action.act ? action.act() : ShopController::OpenExternalURL(address(action.needs));
        };
        const bool counts = action.delay ? actsAfterTap(button(action), action.blocks, act, *action.delay)
                                         : bouncesAtTap(button(action), action.blocks);
        if (!counts) return;
        if (action.pauses) goSpeechAudio->StopSoundifPlaying();
        if (!action.delay) act();
    }

    Child<SpokenMessages> goSpeechAudio{this, "Message/goSpeechAudio"};
    Child<Node> goSpeechText{this, "Message/goSpeechText"}, img_bottom{this, "Message/img_bottom"};
    Child<Node> letter_{this, "Message/goSpeechText/Scroll/Content"}, bar_{this, "Message/goSpeechText/Bar"};
    Child<Node> signature_{this, "Message/Heading/Signature"}, txt_dearparents{this, "Message/Heading/txt_dearparents"};
    Child<Node> column_{this, "Column"}, buttons_{this, "Column/Buttons"}, tovik_{this, "Column/Tovik"};
    Child<Node> balloons_{this, "Column/Tovik/Balloons"}, shopButtons_{this, "Carousel/Content/Part_3/Buttons"};
    Child<Arrangement> SocialPanel{this, "Column/Buttons/SocialPanel"};
};

const ComponentType<Setting_Home> type{"Setting_Home"};
const Registered<PanelTab> tab{{PanelScreen::Home, "Templates/Home/Tab"}};

} // namespace
} // namespace abacoro::parents
