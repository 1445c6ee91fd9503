// The close button of a sheet that lies over the settings: it bounces first, and the sheet goes when that is over.
#pragma once

#include "core/navigation/grownups/GrownUpTaps.h"

namespace abacoro::parents {

inline void onCloseButtonClick(Component& screen, Node& button) {
    constexpr float Blocks = 0.8f, ClosesAfter = 0.3f;
    if (bouncesAtTap(button, Blocks, usualClick))
        screen.call("onClosePress", ClosesAfter, [&screen] { closeIfOnTop(screen.node()); });
}

} // namespace abacoro::parents
