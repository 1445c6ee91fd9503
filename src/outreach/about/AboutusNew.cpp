// The page for parents: the app's story and the founder's letter. A child can open it, so its one way out of the app,
// sharing, leads through the gate.
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/grownups/TabRow.h"
#include "core/sharing/NativeReview_Manager.h"
#include "data/GameDataManager.h"
#include "data/ShopController.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"

namespace abacoro::outreach {
namespace {

constexpr float RisesFrom = -120, RisesIn = 0.5f, StoryAfter = 0.6f, StoryFadesIn = 0.3f, GateAfter = 0.3f;
constexpr float HighlightSlides = 0.15f, ReviewAfter = 15;

class AboutusNew : public Component {
protected:
    void created() override {
        close_->clicked.subscribe(*this, &AboutusNew::OnBtnCloseClick);
        share_->clicked.subscribe(*this, &AboutusNew::OnShareButtonClick);
        tabs_->openTabAnswers = false;
        tabs_->OnChosen.subscribe(*this, [this](Node& tab) {
            slideHighlightTo(tab);
            scroll->stopMoving();
            scroll->setPosition({0, 1});
        });
        frame_->setAnchored({0, RisesFrom});
        moveYTo(*frame_, 0, RisesIn).ease(Ease::OutCubic);
        frame_->setOpacity(0);
        fadeTo(*frame_, 1, RisesIn / 2);
        OurStoryContent->setOpacity(0);
        fadeTo(*OurStoryContent, 1, StoryFadesIn).delay(StoryAfter);
    }
    void activated() override {
        share_->node().setActive(GameDataManager::Instance().IsNativeShareEnable());
        const StackManager& stack = StackManager::Instance();
        if (stack.GetPeekScreenName() == "Setting_ScreenNew") panel_ = stack.PeekScreen();
        if (panel_) panel_->setOpacity(0);
        if (NativeReview_Manager::IsReviewFlowCompleted()) return;
        if (auto& review = NativeReview_Manager::Instance(); !review.isRequestSuccess) review.RequestReviewFlow();
        call("CheckReviewConditions", ReviewAfter, [this] { CheckReviewConditions(); });
    }
    void deactivated() override {
        if (panel_) panel_->setOpacity(1);
    }

private:
    void slideHighlightTo(Node& tab) {
        const Ref<Node> before = std::exchange(currentActiveButton, Ref<Node>(tab));
        if (!before) return;
        Node& highlight = tab.need("Selected/ActiveBg");
        highlight.setAnchored({before->anchored().x - tab.anchored().x, 0});
        moveXTo(highlight, 0, HighlightSlides);
    }
    void CheckReviewConditions() {
        if (ShopController::detectedCountryCode == "IN" || NativeReview_Manager::IsReviewFlowCompleted()) return;
        NativeReview_Manager::want();
        if (StackManager::isOnTop(node())) NativeReview_Manager::Instance().DisplayReviewConditions(0);
    }
    void OnBtnCloseClick() {
        cancelCalls("onNativeButtonPress"); // else the gate would come first, and the page stay
        tabs_->press(close_->node(), [this] { closeIfOnTop(node()); });
    }
    void OnShareButtonClick() {
        tabs_->press(share_->node(),
                     [this] { call("onNativeButtonPress", GateAfter, [] { askGrownUp(Target::OurStoryHelp); }); });
    }

    Child<Node> frame_{this, "Frame"}, OurStoryContent{this, "Frame/Room/OurStoryContent"};
    Child<ScrollView> scroll{this, "Frame/Room/OurStoryContent/Scroll"};
    Child<TabRow> tabs_{this, "Frame/Tabs"};
    Child<Button> share_{this, "Frame/btn_Share"}, close_{this, "Frame/btn_Close"};
    Ref<Node> currentActiveButton;
    Ref<Node> panel_; // the grown-ups' panel, if that lies beneath: its tabs would show between ours
};

const ComponentType<AboutusNew> type{"AboutusNew"};

} // namespace
} // namespace abacoro::outreach
