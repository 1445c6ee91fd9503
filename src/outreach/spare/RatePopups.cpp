// Two more invitations to rate the app on its store page.
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/TwoButtonPopup.h"
#include "core/sharing/NativeReview_Manager.h"
#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {

class RateUs_Game : public TwoButtonPopup {
protected:
    void onYes() override {
        if (!takesPress(0)) return;
        hand_->setActive(false);
        GameUIController::Instance().Object_Scale_Animation(&yes_->node());
        call("OpenRateUS", OpensAfter, NativeReview_Manager::OpenRateUS);
        closeAfter(ClosesAfter);
    }
    void onNo() override {
        if (!takesPress(0)) return;
        GameUIController::Instance().Object_Scale_Animation(&no_->node());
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
        closeAfter(0, [] {
            NativeReview_Manager::OpenRateUS();
            if (StackManager::Instance().GetPeekScreenName() != "MainScreen")
                StackManager::Instance().OnBackButtonPressed(true);
        });
    }
};

const ComponentType<RateUs_Game> rateType{"RateUs_Game"};
const ComponentType<ReviewAndSupportPopup> supportType{"ReviewAndSupportPopup"};

} // namespace
} // namespace abacoro::outreach
