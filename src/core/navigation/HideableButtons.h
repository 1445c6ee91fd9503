// Of the side buttons that a grown-up can hide from a child, the shop's is only there when it leads somewhere. The
// settings offer no switch for it otherwise.
#pragma once

namespace abacoro {

bool hasShopButton();

} // namespace abacoro
