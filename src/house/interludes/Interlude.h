// What the rewards have in common in which the visiting Tovik performs. One that the child leaves does nothing more,
// although it is on the screen for a moment yet: by then he hops on the meadow between two screens.
#pragma once

#include "house/ManageTovikParent.h"

namespace abacoro::house {

class Interlude : public Component {
protected:
    // One that overrides these calls them, too.
    void activated() override;
    void deactivated() override { cancelCalls(); }

    void endDance(); // of the game's own Tovik, over the solved board

    static MainScreen_Tovik& host() { return MainScreen_Tovik::Instance(); }
    static ManageTovikParent& acts() { return host().tovik().node().need<ManageTovikParent>(); }
};

} // namespace abacoro::house
