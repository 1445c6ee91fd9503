#include "core/navigation/GrownUpGate.h"

#include "core/navigation/StackManager.h"

namespace abacoro {
namespace {
const std::string Gate = "ParentSectionPopUp";
}

const GateTarget* gateTarget(Target target) {
    for (const GateTarget& one : Registered<GateTarget>::all())
        if (one.place == target) return &one;
    return nullptr;
}

void askGrownUp(Target target) {
    if (StackManager::Instance().isOnStack(Gate)) return;
    ConstantData::_ScreenToOpen = target;
    StackManager::Instance().SpawnUIScreen(Gate);
}

void closeGate() {
    if (StackManager::Instance().GetPeekScreenName() == Gate) StackManager::Instance().OnBackButtonPressed(true);
}

} // namespace abacoro
