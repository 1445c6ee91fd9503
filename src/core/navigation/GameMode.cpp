#include "core/navigation/GameMode.h"

#include "core/navigation/StackManager.h"

namespace abacoro {

const GameMode* modeOfScreen(std::string_view screenName) {
    for (const GameMode& mode : Registered<GameMode>::all())
        if (mode.screenName == screenName) return &mode;
    return nullptr;
}

bool isModeOpen(const std::function<bool(const GameMode&)>& fits) {
    for (const GameMode& mode : Registered<GameMode>::all())
        if (fits(mode) && StackManager::Instance().isOnStack(mode.screenName)) return true;
    return false;
}

bool UpdateFunScreenPositionForSpecificModes() {
    return isModeOpen([](const GameMode& mode) { return mode.rewardsInPlace; });
}

} // namespace abacoro
