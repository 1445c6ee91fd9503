// Off the ground: flying, hanging and being thrown.
#include "stage/figure/motions/Motion.h"

namespace stage::motions {
namespace {

struct Pivot {
    const char* name;
    float height;
    float turn, raise; // of the figure and of its arms, when it hangs from there
    HandShape hand;
};
constexpr Pivot Pivots[] = {
    {"feet", 0, 180, 124, Open},
    {"belly", 190, 0, 24, Back},
    {"hands", 420, 0, 140, Grip},
    {"head", 560, 0, 24, Back},
};

void pivot(Pose& p, Hands&, const Beat& b, const Moment& m) { take(p.pivot, Pivots[b.pick].height, plain(m.weight)); }

// Hangs from its pivot, long and limp.
void dangle(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    const Pivot& from = Pivots[b.pick];
    pivot(p, hands, b, m);
    p.turn += from.turn * plain(m.weight);
    take(p.hanging, 1, plain(m.weight));
    take(p.shadow, 0, plain(m.weight));
    p.turn += 9 * wave(m.cycle) * b.amount * m.weight;
    p.tilt -= 4 * wave(m.cycle) * b.amount * m.weight;
    p.tail -= 70 * m.weight;
    for (const Side side : BothSides) {
        const float late = wave(m.cycle - 0.15f) * b.amount, kicking = wave(m.cycle * 2 + inTurn(side)) * b.amount;
        p.foot(side).x += (16 * late + outward(side) * 6) * m.weight;
        p.foot(side).y += (16 * kicking - 22) * m.weight;
        p.foot(side).turn += (14 * kicking - 42) * m.weight;
        pose(p, hands, side,
             {from.raise + outward(side) * (from.hand == Grip ? 0 : 14) * late, from.hand == Grip ? 1.8f : 1.1f, 0.5f},
             from.hand, m.weight);
    }
}

void tumble(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // head over heels, with flailing limbs
    p.turn -= b.way() * 360 * m.cycle;
    for (const Side side : BothSides) {
        const float flail = wave(m.cycle * 3 + inTurn(side));
        p.foot(side).x += outward(side) * (34 + 14 * flail) * m.weight;
        p.foot(side).y += (14 + 14 * flail) * m.weight;
        p.foot(side).turn += 26 * m.weight;
        pose(p, hands, side, {96 - 26 * flail, 1.2f}, Open, m.weight);
    }
}

void fly(Pose& p, Hands&, const Beat& b, const Moment& m) { // hovers above the ground
    p.y += (118 + 9 * wave(m.cycle)) * b.amount * m.weight;
    p.x += 12 * wave(m.cycle / 2) * m.weight;
    p.turn += 3.5f * wave(m.cycle / 2 + 0.1f) * m.weight;
    for (const Side side : BothSides) {
        p.foot(side).y -= 9 * m.weight;
        p.foot(side).x += 9 * wave(m.cycle + 0.3f * outward(side)) * m.weight;
        p.foot(side).turn -= 24 * m.weight;
    }
}

const FigureMotions motions{
    {"pivot", pivot, 0, Both, Plain, oneOf<Pivots>},
    {"dangle", dangle, 0.7f, Both, Plain, oneOf<Pivots>},
    {"tumble", tumble, 1.2f, Left},
    {"fly", fly, 1.1f, Both},
};

} // namespace
} // namespace stage::motions
