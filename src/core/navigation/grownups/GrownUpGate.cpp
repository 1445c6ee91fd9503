#include "core/navigation/grownups/GrownUpGate.h"

#include "core/navigation/StackManager.h"

namespace abacoro {
namespace {
const std::string Gate = "ParentSectionPopUp", SwitchGate = "ParentSectionPopUpUserSelect";
std::function<void(bool)> switchAnswered;

bool isAsking() { return StackManager::Instance().isOnStack(Gate) || StackManager::Instance().isOnStack(SwitchGate); }
} // namespace

const GateTarget* gateTarget(Target target) {
    for (const GateTarget& one : Registered<GateTarget>::all())
        if (one.place == target) return &one;
    return nullptr;
}

void askGrownUp(Target target) {
    if (isAsking()) return;
    ConstantData::_ScreenToOpen = target;
    StackManager::Instance().SpawnUIScreen(Gate);
}

void closeGate() {
    if (StackManager::Instance().GetPeekScreenName() == Gate) StackManager::Instance().OnBackButtonPressed(true);
}

void askToSwitchChild(std::function<void(bool)> answered) {
    if (isAsking()) return answered(false);
    switchAnswered = std::move(answered);
    StackManager::Instance().SpawnUIScreen(SwitchGate);
}

void answerSwitch(bool passed) {
    if (const auto answered = std::exchange(switchAnswered, nullptr)) answered(passed);
}

} // namespace abacoro
