// Shows the keys when the app starts on a device that is driven by them. Any key or a click closes it.
#include "base/InputController.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {

constexpr float ClosingBlock = 0.5f;

class KeyBoardIntialHelp : public Component {
protected:
    void frame() override {
        const Input& input = world().input;
        StackManager& screens = StackManager::Instance();
        if ((input.strokes().empty() && !input.mouseWentDown()) || screens.PeekScreen() != &node()) return;
        InputController::DisableInputForDelay(ClosingBlock);
        screens.OnBackButtonPressed(true);
        HomeCues::OnNumberHelpDue.raise();
    }
};

const ComponentType<KeyBoardIntialHelp> type{"KeyBoardIntialHelp"};

} // namespace
} // namespace abacoro::hub
