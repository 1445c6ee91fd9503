// The invitations to rate the app on its store page. Of these the app opens "RateForGame".
#include "base/InputController.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/Leaving.h"
#include "core/navigation/StackManager.h"
#include "core/sharing/NativeReview_Manager.h"
#include "data/ShopController.h"
#include "outreach/kit/TwoButtonPopup.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::outreach {
namespace {

constexpr float Blocks = 0.5f;

// The button is given by its bare name and must lie directly under WindowContent.
void bounce(const Node& popup, const std::string& button) {
    GameUIController::Instance().Object_Scale_Animation(&popup.need("WindowContent/" + button));
}

// Takes the place of the store's own sheet. With gate="yes" the question for grown-ups comes before the store.
class RatebyBtnClick : public TwoButtonPopup {
public:
    void read(const Attributes& attributes) override { asksFirst_ = attributes.yes("gate"); }

protected:
    void activated() override {
        // Holds back a hasty yes for two seconds, while the wave starts at 0.5 and the hint comes
        // at 1.08. onNo lifts this block by itself.
        InputController::DisableInputForDelay(FirstBlock);
        call("EnableAnimator", WaveAfter, [this] { stars_->play("Wave"); });
        if (!asksFirst_) call("hint", HintAfter, [this] { spawn("Templates/UIScreens/checkmarkTest", *hint_); });
    }
    void onYes() override {
        if (!takesPress(Blocks)) return;
        bounce(node(), "btn_Yes");
        // Both ways wait for the popup to close. They differ only in whether the review opens at
        // once or through the gate target registered below.
        if (asksFirst_)
            closeAfter(RatesAfter, [] { askGrownUp(Target::AboutUsNativeReview); });
        else
            closeAfter(RatesAfter, NativeReview_Manager::OpenRateUS);
    }
    // Saying no is possible from the first moment.
    void onNo() override {
        // Without this, takesPress would turn down a no given during the first two seconds.
        InputController::EnableInput();
        if (!takesPress(Blocks)) return;
        bounce(node(), "btn_No");
        // Captures nothing, as the popup is gone by then; all it needs is in storage. With 5 stars
        // given and a count of 0 the count becomes 6, while any other pair of values is left
        // alone.
        closeAfter(ClosesAfter, [] {
            if (Storage::getInt("GivenNumberOfStar") == 5 && Storage::getInt("NextAutoStarPopUpLaunchCount") == 0)
                Storage::set("NextAutoStarPopUpLaunchCount", LaterOpening);
        });
    }

private:
    static constexpr float FirstBlock = 2, WaveAfter = 0.5f, HintAfter = 1.08f, RatesAfter = 0.75f, ClosesAfter = 0.5f;
    static constexpr int LaterOpening = 6;

    Child<Machine> stars_{this, "WindowContent/startContainer"};
    Child<Node> hint_{this, "WindowContent/Hint"};
    bool asksFirst_ = false;
};

const Registered<GateTarget> target{{Target::AboutUsNativeReview, [] {
                                         closeGate();
                                         NativeReview_Manager::OpenRateUS();
                                     }}};

// Here the review opens while the popup is still there, unlike in RatebyBtnClick, where it follows
// the close.
class RateUs_Game : public TwoButtonPopup {
protected:
    void onYes() override {
        // With a block of 0 it is the pending close, set further down, that makes takesPress
        // refuse a second press.
        if (!takesPress(0)) return;
        hand_->setActive(false);
        bounce(node(), "btn_Yes");
        // Opens at 0.3 seconds and the popup closes at 0.4, so this call must keep the shorter
        // delay to come first.
        call("OpenRateUS", OpensAfter, NativeReview_Manager::OpenRateUS);
        closeAfter(ClosesAfter);
    }
    void onNo() override {
        if (!takesPress(0)) return;
        bounce(node(), "btn_No");
        closeAfter(ClosesAfter);
    }

private:
    static constexpr float OpensAfter = 0.3f, ClosesAfter = 0.4f;
    Child<Node> hand_{this, "WindowContent/HandClickAnimation"};
};

// Whoever rates from here is done with the screen beneath, too.
class ReviewAndSupportPopup : public TwoButtonPopup {
protected:
    void onYes() override {
        if (!takesPress(0)) return;
        // Runs after the popup has left the stack, so the name on top is that of the screen
        // beneath. From MainScreen, a page and this popup, the page goes as well and MainScreen is
        // left; straight above MainScreen nothing more is closed. A no keeps the base class's
        // plain close.
        closeAfter(0, [] {
            NativeReview_Manager::OpenRateUS();
            if (StackManager::Instance().GetPeekScreenName() != "MainScreen")
                StackManager::Instance().OnBackButtonPressed(true);
        });
    }
};

const ComponentType<RatebyBtnClick> rateType{"RatebyBtnClick"};
const ComponentType<RateUs_Game> rateUsType{"RateUs_Game"};
const ComponentType<ReviewAndSupportPopup> supportType{"ReviewAndSupportPopup"};

} // namespace
} // namespace abacoro::outreach
