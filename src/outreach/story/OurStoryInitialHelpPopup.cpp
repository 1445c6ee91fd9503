// A spotlight on the home screen's button for parents. A tap into the light opens the story, as the button would.
#include "base/InputController.h"
#include "core/navigation/GrownUpGate.h"
#include "core/navigation/GrownUpTaps.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/StackManager.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::outreach {
namespace {

constexpr float TapBlocks = 0.5f;

class OurStoryInitialHelpPopup : public Component {
protected:
    void created() override {
        light_->clicked.subscribe(*this, &OurStoryInitialHelpPopup::onButtonClick);
        close_->clicked.subscribe(*this, &OurStoryInitialHelpPopup::onCloseClick);
    }
    void started() override {
        button_ = HomeCues::button("WhyItsFreeBtn");
        light_->interactable = bool(button_);
    }
    void arrange() override {
        if (button_) light_->node().setPosition(button_->position());
    }
    void deactivated() override { HomeCues::OnCharacterIntroDue.raise(); }

private:
    void onCloseClick() {
        if (takesTap(node(), 0, usualClick)) closeIfOnTop(node());
    }

    void onButtonClick() {
        if (!InputController::canInput()) return;
        ConstantData::_ScreenToOpen = Target::WhyItsFree;
        Storage::set("WhyItsFreeBadgeAnim", 1);
        onCloseClick();
        InputController::DisableInputForDelay(TapBlocks);
        StackManager::Instance().SpawnUIScreen("ForParents");
    }

    Child<Button> light_{this, "Screen/maskContainer"}, close_{this, "Screen/Note/btn_Close"};
    Ref<Node> button_;
};

const ComponentType<OurStoryInitialHelpPopup> type{"OurStoryInitialHelpPopup"};

} // namespace
} // namespace abacoro::outreach
