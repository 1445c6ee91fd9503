// Asks a grown-up for one to five stars, inside the panel. Five are thanked and lead on to the store's review; fewer
// open a form for what could be better. What was given steers the later prompts.
#include "content/locale/English.h"
#include "content/locale/LocalizationExtention.h"
#include "content/packs/Voice.h"
#include "content/sound/AudioManager.h"
#include "core/game/ParticleSpawner.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpPanel.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/grownups/SettingsLink.h"
#include "core/sharing/FeedbackForm.h"
#include "core/sharing/NativeReview_Manager.h"
#include "data/Counters.h"
#include "data/Keys.h"
#include "data/ShopController.h"
#include "outreach/rating/StarForRateUs.h"
#include "stage/figure/Figure.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::outreach {
namespace {

constexpr float AttentionAfter = 0.5f, HintAfter = 1.08f, PopSeconds = 0.3f, LeavesIn = 0.3f;
constexpr float ClosesAfter = 0.5f, ThanksForFive = 3, ThanksForWords = 2, ClipAfterWords = 0.5f, ConfettiSeconds = 2;
constexpr Vec2 ConfettiFrom{0, -40}; // above the words
constexpr int AllStars = 5, LaterOpening = 6;

void pop(Node& node) {
    node.setActive(true);
    // Starts at 0.6 so that the growth shows; OutBack goes a little past full size before it
    // settles.
    node.setScale(0.6f);
    scaleTo(node, 1, PopSeconds).ease(Ease::OutBack);
}

// Five stars store the rating, ask for the review and return early. One to four are stored only
// while the panel has an active screen. Anything below five, also no star at all, sets the later
// opening to 6 if it was 0.
void record(int stars) {
    if (stars == AllStars) {
        Storage::set(keys::StarsGiven, stars);
        NativeReview_Manager::want();
        GrownUpPanel::OnFiveStars.raise();
        // The later opening is 6 only after an earlier answer has put it there, and FromCallAtFive
        // is still 0 only if no lower rating was stored by the branch below. RateForGame therefore
        // follows five stars that come after an earlier refusal.
        if (Storage::getInt(keys::StarsAtOpening) == LaterOpening && ShopController::detectedCountryCode == "IN" &&
            Storage::getInt("FromCallAtFive") == 0)
            StackManager::Instance().SpawnUIScreen("RateForGame");
        return;
    }
    if (stars > 0 && GrownUpPanel::currentActiveScreen) {
        Storage::set(keys::StarsGiven, stars);
        countUp(keys::FewStarsGiven);
        Storage::set("FromCallAtFive", 1);
    }
    if (Storage::getInt(keys::StarsAtOpening) == 0) Storage::set(keys::StarsAtOpening, LaterOpening);
}

class starforgame : public Component {
protected:
    void created() override {
        strip_->OnClickEvent.subscribe(*this, &starforgame::eventGet);
        // The first touch ends the hint, whether it is still waiting or already on show.
        strip_->OnTouched.subscribe(*this, [this] {
            cancelCalls("hint");
            hint_->setActive(false);
        });
        form_->language = LocaleManager::Instance().currentLocale->languageName;
        form_->arrived.subscribe(*this, [this] { thank("txtThanksForFeedBack", ClipAfterWords, ThanksForWords); });
        close_->clicked.subscribe(*this, &starforgame::Close_Button_Pressed);

        call("attention", AttentionAfter, [this] { drawAttention(); });
        if (isEnglish()) play(Voice::LoadAudioFromContentPack("pleaseeeee"), 0);
    }
    // However it goes, also by the back key, the stars that are lit count.
    void deactivated() override {
        // Reads the lit stars straight from the strip, because its event comes two seconds after
        // the finger has left and the screen may close sooner. The flag is set in the same step,
        // so a second deactivation records nothing.
        if (!std::exchange(isRecorded_, true)) record(strip_->curr_Star);
    }

private:
    void play(const SoundClip* clip, float delay) {
        start(AudioManager::Instance().PlayClip(clip, delay, SoundType::None));
    }

    // On every second opening.
    void drawAttention() {
        countUp("AlternateAnimation");
        // Odd counts wave and even ones do not. The stars are checked as well because a touch in
        // the first half second comes before there is any hint to cancel.
        if (Storage::getInt("AlternateAnimation") % 2 == 0 || strip_->curr_Star > 0) return;
        wave_->play("Wave");
        // This already runs 0.5 seconds after creation, so 1.08 - 0.5 = 0.58 more brings the hint
        // at 1.08.
        call("hint", HintAfter - AttentionAfter, [this] { spawn("Templates/UIScreens/checkmarkTest", *hint_); });
    }

    void eventGet(int stars) {
        // The strip's delayed event can still arrive while the window is closing.
        if (isClosePressed) return;
        // Fewer than five stars lead to the form only if it has a host; otherwise they are thanked
        // at once. After the form, its arrived event leads to thank() as well.
        if (stars < AllStars && form_->hasHost()) {
            asking_->setActive(false);
            pop(form_->node());
            StackManager::Instance().EventFireForScreenChange(); // the keyboard's focus begins anew
        } else if (stars < AllStars) {
            thank("txt_Rating_Thanks", 0, ThanksForWords);
        } else {
            thank("txt_rateThanks", 0, ThanksForFive);
            ParticleSpawner& pool = ParticleSpawner::Instance();
            // The confetti hangs on the window, so it goes back to the pool after 2 seconds,
            // before the window starts to shrink at 2.7.
            pool.Despawn(pool.Spawn("confetti", *window_, ConfettiFrom), ConfettiSeconds);
        }
    }

    // Reached from the stars and from the form, so it hides both before the thanks pop up.
    void thank(const std::string& textId, float clipAfter, float seconds) {
        if (isClosePressed) return;
        asking_->setActive(false);
        form_->node().setActive(false);
        pop(*thanks_);
        LocalizationExtention::setTextWithID(*txt_5starLoveGame, textId);
        for (Figure* one : node().allInChildren<Figure>()) one->play("Certificate/Cheer", true);
        play(sounds().find("audio_ThumsUp"), clipAfter);
        // The farewell is part of the given time: for five stars leave() starts at 3 - 0.3 = 2.7
        // seconds and the screen closes at about 3.
        call("leave", seconds - LeavesIn, [this] { leave(LeavesIn); });
    }

    void Close_Button_Pressed() {
        // The window shrinks in 0.3 seconds, but the fade and the close take 0.5.
        if (takesTap(node(), 0, usualClick)) leave(ClosesAfter);
    }

    // The close button and the timer in thank() both end here, and the first one wins. If another
    // screen is on top nothing is marked, so a later tap can still close this one.
    void leave(float seconds) {
        if (isClosePressed || !StackManager::isOnTop(node())) return;
        isClosePressed = true;
        // A shrinking window must not take further taps.
        window_->interactive = window_->catchesTouches = false;
        scaleTo(*window_, 0, LeavesIn).ease(Ease::InBack);
        fadeTo(node(), 0, seconds).ease(Ease::InQuad);
        start(OnCloseButton(seconds));
    }

    // The parameter cannot be called seconds, as in leave(), because that would hide the function
    // awaited in the first line.
    Routine OnCloseButton(float after) {
        co_await seconds(after);
        while (!StackManager::isOnTop(node())) co_await nextFrame();
        // The back step takes away whatever is on top, hence the wait above until that is this
        // screen.
        StackManager::Instance().OnBackButtonPressed(true);
    }

    Child<Node> window_{this, "WindowContent"};
    Child<Node> asking_{this, "WindowContent/Sheet/MainContent"};
    // The strip and the wave's machine sit on the same node, so moving it in the template means
    // changing both paths.
    Child<StarForRateUs> strip_{this, "WindowContent/Sheet/MainContent/startContainer"};
    Child<Machine> wave_{this, "WindowContent/Sheet/MainContent/startContainer"};
    Child<Node> hint_{this, "WindowContent/Sheet/MainContent/Hint"};
    Child<FeedbackForm> form_{this, "WindowContent/Sheet/ThankFor4Container"};
    Child<Node> thanks_{this, "WindowContent/Sheet/ThankFor5Container"};
    Child<Text> txt_5starLoveGame{this, "WindowContent/Sheet/ThankFor5Container/Text"};
    Child<Button> close_{this, "WindowContent/Sheet/btnClose"};
    bool isClosePressed = false, isRecorded_ = false;
};

const ComponentType<starforgame> type{"starforgame"};

const Registered<SettingsLink> link{{.place = 8,
                                     .name = "RateUs",
                                     .icon = "Texture/Rating/row",
                                     .textId = "txt_Home_Rate",
                                     .isOffered = NativeReview_Manager::isOffered,
                                     .open = [] { StackManager::Instance().SpawnUIScreen("StarForGame"); }}};

} // namespace
} // namespace abacoro::outreach
