// What figures on four legs do, on the spot: the game moves the figure.
#include "stage/figure/motions/Motion.h"

namespace stage::motions {
namespace {

struct Gait {
    float stride, lift;   // of a paw
    float sides, hind;    // by what share of a cycle the right legs follow the left, and the hind legs the forelegs
    float bounds, flight; // how often in a cycle the body rises, and how far off the ground
    float bob, rock;
};
constexpr Gait Trot = {46, 38, 0.5f, 0.5f, 2, 0, 12, 0}, Gallop = {74, 50, 0.1f, 0.5f, 1, 46, 14, 9};

template <const Gait& gait> void go(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float way = b.way(), size = b.amount * m.weight;
    turnTo(p, way, m.weight);
    // A paw leaves the ground behind at the full cycle, and lands ahead at the half.
    const auto paw = [&](float turn) {
        return Vec2{-gait.stride * swing(turn), gait.lift * std::max(0.f, wave(turn))} * size;
    };
    for (const Side side : BothSides) {
        const float turn = m.cycle + (side == Side::Left ? 0 : gait.sides);
        const Vec2 fore = paw(turn), hind = paw(turn + gait.hind);
        p.arm(side).x += fore.x;
        p.arm(side).y += fore.y;
        p.foot(side).x += way * hind.x;
        p.foot(side).y += hind.y;
        p.foot(side).turn -= hind.y + 0.5f * std::max(0.f, -hind.x);
    }
    const float up = 0.5f - 0.5f * swing(m.cycle * gait.bounds);
    p.y += gait.flight * up * size;
    p.hipY += gait.bob * (up - 1) * size;
    p.lean += way * gait.rock * wave(m.cycle) * size;
    p.tilt += 4 * wave(m.cycle - 0.1f) * size;
    p.ears -= way * 1.2f * gait.rock * m.weight;
}

void rest(Pose& p, Hands&, const Beat&, const Moment& m) { // on the belly, the forepaws ahead
    take(p.lying, 1, plain(m.weight));
}

void swish(Pose& p, Hands&, const Beat& b, const Moment& m) { // the tail
    p.tail += 44 * wave(m.cycle) * b.amount * m.weight;
}

const FigureMotions motions{
    {"trot", go<Trot>, 1.6f, Left},
    {"gallop", go<Gallop>, 2.2f, Left},
    {"rest", rest, 0, Both},
    {"swish", swish, 3, Both},
};

} // namespace
} // namespace stage::motions
