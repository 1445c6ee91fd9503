#include "base/InputController.h"

#include "base/App.h"
#include "stage/scene/Template.h"

namespace abacoro {

namespace {
const ComponentType<InputController> type{"InputController"};
const Registered<ScenePart> part{manager<InputController>(ScenePlace::Navigation, "InputController")};
} // namespace

void InputController::close() {
    open_ = false;
    OnGateChanged.raise(false);
}

void InputController::DisableInputForDelay(float delay, bool isDisableInputSystem) {
    InputController& gate = Instance();
    if (isDisableInputSystem) world().input.eventsOn = false;
    gate.until_ = Until::Time;
    gate.opensAt_ = world().clock.real + delay;
    gate.close();
}

void InputController::DisableInput(Component& owner) {
    InputController& gate = Instance();
    world().input.eventsOn = false;
    gate.until_ = Until::OwnerEnds;
    gate.owner_ = owner;
    gate.close();
}

void InputController::EnableInput() {
    open_ = true;
    world().input.eventsOn = true;
    OnGateChanged.raise(true);
}

void InputController::frame() {
    const bool over = until_ == Until::Time ? world().clock.real >= opensAt_ : !owner_ || !owner_->isActive();
    if (!open_ && over) EnableInput();
    passBackKey();
}

void InputController::passBackKey() {
    if (!world().input.wentDown("Back") || !canInput() || IsIntialHelpEnable) return;
    for (const BackKeyVeto& veto : Registered<BackKeyVeto>::all())
        if (veto.takesKey()) return;
    OnBackButtonPressedEvent.raise();
}

} // namespace abacoro
