// How a screen says that something cannot go on. The notices themselves are in ErrorPopup.cpp.
#pragma once

#include "content/packs/InternetConnectionController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpPanel.h"

namespace abacoro {

// The id of what to say without a network. Only a child is sent to a grown-up.
inline const char* offlineText() { return GrownUpPanel::currentActiveScreen ? "txt_ConnectionError" : "txt_NoNetwork"; }

// The same notice never lies on top of itself.
inline void tell(const char* notice) {
    if (!StackManager::Instance().isOnStack(notice)) StackManager::Instance().SpawnUIScreen(notice);
}

inline void tellOffline() { tell("NoInternetConnectionErrorPopup"); }

// Asked only for what really has to be fetched: a pack that is on the device needs no network.
inline bool isOnlineElseTell() {
    if (InternetConnectionController::IsInternetAvailable()) return true;
    tellOffline();
    return false;
}

} // namespace abacoro
