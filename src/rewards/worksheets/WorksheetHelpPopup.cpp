// A spotlight on the home screen's worksheet button. A tap into the light leads to the gate, as the button would.
#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GrownUpGate.h"
#include "core/navigation/GrownUpTaps.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {
namespace {

constexpr float TapBlocks = 0.2f, GateAfter = 0.5f;

class WorksheetHelpPopup : public Component {
protected:
    void created() override {
        light_->clicked.subscribe(*this, &WorksheetHelpPopup::onButtonClick);
        closeAtTap(*close_);
    }
    void started() override { button_ = HomeCues::button("Worksheet-Button"); }
    void arrange() override {
        if (button_) light_->node().setPosition(button_->position());
    }
    void deactivated() override { HomeCues::OnCharacterIntroDue.raise(); }

private:
    void onButtonClick() {
        if (!InputController::canInput() || isCallPending("onCollectClick")) return;
        InputController::DisableInputForDelay(TapBlocks);
        AudioManager::Instance().PlayButtonClickSound();
        call("onCollectClick", GateAfter, [] {
            StackManager::Instance().OnBackButtonPressed(true);
            if (!InputController::canInput()) return;
            AudioManager::Instance().PlayButtonClickSound();
            askGrownUp(Target::worksheet);
        });
    }

    Child<Button> light_{this, "Light"}, close_{this, "Note/btn_Close"};
    Ref<Node> button_;
};

const ComponentType<WorksheetHelpPopup> type{"WorksheetHelpPopup"};

} // namespace
} // namespace abacoro::rewards
