// The side buttons of the home screen that a grown-up can hide from a child. Each is only there when it leads
// somewhere, and the settings offer no switch for one that is not.
#pragma once

namespace abacoro {

bool hasShopButton();
bool hasRoomButton();

} // namespace abacoro
