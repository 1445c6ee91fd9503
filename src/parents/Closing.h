// The close button of a sheet that lies over the settings: it bounces first, and the sheet goes when that is over.
#pragma once

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"

namespace abacoro::parents {

inline void onCloseButtonClick(Component& screen, Node& button) {
    constexpr float Blocks = 0.8f, ClosesAfter = 0.3f;
    if (!InputController::canInput()) return;
    GameUIController::Instance().Object_Scale_Animation(&button);
    AudioManager::Instance().PlayButtonClickSound();
    InputController::DisableInputForDelay(Blocks);
    screen.call("onClosePress", ClosesAfter, [] { StackManager::Instance().OnBackButtonPressed(true); });
}

} // namespace abacoro::parents
