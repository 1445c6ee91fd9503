#include "core/spare/PrespawedScreen.h"

#include "base/InputController.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/WindowTransition.h"

namespace abacoro {
namespace {

const ComponentType<PrespawedScreen> type{"PrespawedScreen"};
const Registered<ScreenSource> waiting{{.open = [](const std::string& name, float blockSeconds) -> Node* {
    Node* screen = GameUIController::Instance().UICanvas().find(name);
    PrespawedScreen* found = screen ? screen->get<PrespawedScreen>() : nullptr;
    return found ? found->open(blockSeconds) : nullptr;
}}};

} // namespace

Node* PrespawedScreen::open(float blockSeconds) {
    const StackManager& screens = StackManager::Instance();
    if (blockSeconds > 0) InputController::DisableInputForDelay(blockSeconds);
    node().setActive(true);
    OnWindowSpawned(node());
    if (screens.isOnStack(node().name())) return &node();
    if (isLifted_ || !node().ownOrder) {
        isLifted_ = true;
        screens.liftAboveOthers(node());
    }
    if (Node* top = screens.PeekScreen(); top && isScreen) {
        hidden_ = top;
        top->setActive(false);
    }
    return &node();
}

void PrespawedScreen::deactivated() {
    if (StackManager::Instance().isOnStack(node().name())) return; // only covered by the next one
    if (const Ref<Node> below = std::exchange(hidden_, nullptr)) below->setActive(true);
}

} // namespace abacoro
