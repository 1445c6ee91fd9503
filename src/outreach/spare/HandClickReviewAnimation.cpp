// Lets a button give way whenever the pointing hand beside it taps. Attribute: button, the name of that sibling.
#include "base/Stage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::outreach {
namespace {

class HandClickReviewAnimation : public Component {
public:
    void read(const Attributes& attributes) override { name_ = attributes.text("button"); }

protected:
    void started() override {
        ButtonClick = &node().parent()->need(name_);
        hand_->notice.subscribe(*this, [this](const std::string&) { onEventTriggerCalled(); });
    }
    void deactivated() override {
        if (!ButtonClick) return;
        stopTweens(*ButtonClick);
        ButtonClick->setScale(1);
    }

private:
    void onEventTriggerCalled() {
        scaleTo(*ButtonClick, 0.95f, 0.15f).then([button = ButtonClick] {
            scaleYTo(*button, 1.07f, 0.15f).then([button] { scaleYTo(*button, 1, 0.27f); });
            scaleXTo(*button, 1.04f, 0.225f).then([button] { scaleXTo(*button, 1, 0.15f); });
        });
    }

    Child<Machine> hand_{this, "checkmarkTest"};
    Ref<Node> ButtonClick;
    std::string name_;
};

const ComponentType<HandClickReviewAnimation> type{"HandClickReviewAnimation"};

} // namespace
} // namespace abacoro::outreach
