/*
 * Asks for a rating and takes a yes to the review by one of two ways. Without the gate the review
 * opens as soon as the popup has closed; with it the close leads to the grown-ups' question, and
 * the target registered below opens the review after that. A no may set the opening at which to
 * ask again.
 */
#include "base/InputController.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/Leaving.h"
#include "core/navigation/grownups/TwoButtonPopup.h"
#include "core/sharing/NativeReview_Manager.h"
#include "data/Keys.h"
#include "data/ShopController.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::outreach {
namespace {

constexpr float Blocks = 0.5f;

// Takes the place of the store's own sheet. With gate="yes" the question for grown-ups comes before the store.
class RatebyBtnClick : public TwoButtonPopup {
public:
    void read(const Attributes& attributes) override { asksFirst_ = attributes.yes("gate"); }

protected:
    void activated() override {
        InputController::DisableInputForDelay(FirstBlock);
        call("EnableAnimator", WaveAfter, [this] { stars_->play("Wave"); });
        // The hint is left out when the gate comes first.
        if (!asksFirst_) call("hint", HintAfter, [this] { spawn("Templates/UIScreens/checkmarkTest", *hint_); });
    }
    void onYes() override {
        if (!takesPress(Blocks)) return;
        GameUIController::Instance().Object_Scale_Animation(&yes_->node());
        if (asksFirst_)
            closeAfter(RatesAfter, [] { askGrownUp(Target::AboutUsNativeReview); });
        else
            closeAfter(RatesAfter, NativeReview_Manager::OpenRateUS);
    }
    // Saying no is possible from the first moment.
    void onNo() override {
        // Must come before takesPress, which refuses a press while input is off: activated() has
        // just blocked it for two seconds. A yes has to wait that time out.
        InputController::EnableInput();
        if (!takesPress(Blocks)) return;
        GameUIController::Instance().Object_Scale_Animation(&no_->node());
        closeAfter(ClosesAfter, [] {
            // Sets the later opening only if five stars are stored and none is set yet; a number
            // that is already there stays.
            if (Storage::getInt(keys::StarsGiven) == 5 && Storage::getInt(keys::StarsAtOpening) == 0)
                Storage::set(keys::StarsAtOpening, LaterOpening);
        });
    }

private:
    static constexpr float FirstBlock = 2, WaveAfter = 0.5f, HintAfter = 1.08f, RatesAfter = 0.75f, ClosesAfter = 0.5f;
    static constexpr int LaterOpening = 6;

    Child<Machine> stars_{this, "WindowContent/startContainer"};
    Child<Node> hint_{this, "WindowContent/Hint"};
    bool asksFirst_ = false;
};

// The second half of the gated yes. The popup has already closed by then, so nothing here refers
// to it.
const Registered<GateTarget> target{{Target::AboutUsNativeReview, [] {
                                         closeGate();
                                         NativeReview_Manager::OpenRateUS();
                                     }}};

const ComponentType<RatebyBtnClick> type{"RatebyBtnClick"};

} // namespace
} // namespace abacoro::outreach
