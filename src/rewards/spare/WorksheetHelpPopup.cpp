// A spotlight on the home screen's worksheet button. A tap into the light leads to the gate, as the button would.
#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/HomeSpotlight.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "stage/scene/Template.h"

namespace abacoro::rewards {
namespace {

constexpr float TapBlocks = 0.2f, GateAfter = 0.5f;

class WorksheetHelpPopup : public HomeSpotlight {
public:
    WorksheetHelpPopup() : HomeSpotlight("Worksheet-Button", "Light", "Note/btn_Close") {}

protected:
    void lightTapped() override {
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
};

const ComponentType<WorksheetHelpPopup> type{"WorksheetHelpPopup"};

} // namespace
} // namespace abacoro::rewards
