// A friend with whom Tansa has snowball fights. She flies the balls; the friend only acts them.
#pragma once

#include "modes/tracksnow/snow/CastMember.h"

namespace abacoro::tracksnow::snow {

class Playmate : public CastMember {
public:
    static constexpr float ThrowsAfter = 1; // seconds after `HitTansa`

    // On the screen, near enough, and not busy. `toThrow`: the friend would be the one who throws.
    virtual bool canPlay(bool toThrow) const = 0;
    virtual Figure& figure() const = 0;
    Node& hitPos() const override { return figure().node().need("HitPos"); }
    virtual void HitTansa() = 0;
    virtual void HitbyTansa() = 0;

protected:
    // Takes no tap for so long. This leaves alone where the friend is going.
    void beBusy(float time) {
        stop("busy");
        start("busy", busy(time));
    }

private:
    Routine busy(float time) {
        allowInput = false;
        co_await seconds(time);
        allowInput = true;
    }
};

} // namespace abacoro::tracksnow::snow
