// An idle clock for pages that slide by themselves. It begins anew with every touch, and when IdleTime has passed
// without one.
#pragma once

#include "base/Singleton.h"

namespace abacoro {

class TovikAndFriendsAutoSliding : public Singleton<TovikAndFriendsAutoSliding> {
public:
    static constexpr double IdleTime = 10;
    double lastActivityTime = 0; // on the game's clock

protected:
    void activated() override;
    void frame() override;
};

} // namespace abacoro
