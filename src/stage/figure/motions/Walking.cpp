// Walking, running and stopping, all on the spot: the game moves the figure.
#include "stage/figure/motions/Motion.h"

namespace stage::motions {
namespace {

struct Gait {
    float stride, lift, kick; // of a foot: forward and back, up as it comes forward, up behind
    float flight, bob, lean;
    float armForward, armSwing, armReach;
};
constexpr Gait Walk = {60, 34, 0, 0, 12, 5, 2, 44, 0.93f}, Run = {88, 58, 40, 34, 4, 15, 12, 64, 0.7f};

// Towards the viewer the feet only lift.
void march(Pose& p, Hands& hands, const Beat& b, const Moment& m, const Gait& gait) {
    for (const Side side : BothSides) {
        const float turn = m.cycle + inTurn(side), lifted = std::max(0.f, wave(turn)) * b.amount * m.weight;
        p.foot(side).x -= outward(side) * 6 * m.weight;
        p.foot(side).y += (gait.lift + 8) * lifted;
        p.foot(side).turn += 14 * lifted;
        const float up = 0.5f - 0.5f * wave(turn);
        pose(p, hands, side, {.raise = 20, .reach = gait.armReach - 0.36f * up}, Fist, m.weight);
    }
    p.hipX -= 10 * wave(m.cycle) * m.weight;
    p.lean -= 3 * wave(m.cycle) * m.weight;
}

void stride(Pose& p, Hands& hands, const Beat& b, const Moment& m, const Gait& gait) {
    const float way = b.way(), weight = m.weight, amount = std::min(b.amount, 1.25f);
    for (const Side side : BothSides) {
        // A foot leaves the ground behind at the full cycle, over its toes, and lands in front at the half, on its
        // heel.
        const float turn = m.cycle + inTurn(side), behind = swing(turn);
        const float toes = behind > 0 ? -(38 + gait.kick) * behind : -26 * behind;
        FigureFoot& foot = p.foot(side);
        foot.x -= way * gait.stride * behind * amount * weight;
        foot.y += (gait.lift * std::max(0.f, wave(turn)) * b.amount + gait.kick * std::max(0.f, swing(turn - 0.06f)) +
                   std::abs(toes) * (behind > 0 ? 0.42f : 0.2f)) *
                  weight;
        foot.turn += toes * weight;
        pose(p, hands, side, swung(side, way, gait.armForward + gait.armSwing * behind * amount, gait.armReach), Fist,
             weight);
    }
    turnTo(p, way, weight);
    p.hipY += 16 * weight;
    p.lean -= way * gait.lean * weight;
    p.hair -= way * gait.lean * weight;
    p.ears += way * gait.lean * weight;
    p.tail += (6 * wave(m.cycle * 2) - gait.lean * 1.6f) * weight;
}

template <const Gait& gait> void go(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    (b.left != b.right ? stride : march)(p, hands, b, m, gait);
    const float apart = 0.5f + 0.5f * swing(m.cycle * 2); // of the feet
    p.y += gait.flight * apart * m.weight;
    p.hipY -= gait.bob * apart * m.weight;
    p.stretch += gait.flight * 0.0014f * (apart - 0.5f) * m.weight;
    p.tilt += 3 * wave(m.cycle) * m.weight;
}

void skid(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // brakes on the heels
    const float way = b.way();
    turnTo(p, way, m.weight);
    for (const Side side : BothSides) {
        const bool isFar = outward(side) == way;
        p.foot(side).x += way * (isFar ? 96 : 62) * m.weight;
        p.foot(side).y += 8 * m.weight;
        p.foot(side).turn += 42 * m.weight;
        pose(p, hands, side, {104 + 16 * wave(m.cycle + inTurn(side)), 1.3f, 1, 0, 0, 6, 0, FigureArm::BehindHead},
             Open, m.weight);
    }
    p.hipY -= 14 * m.weight;
    p.lean += way * 20 * m.weight;
    p.ears -= way * 16 * m.weight;
}

const FigureMotions motions{
    {"walk", go<Walk>, 1.5f, None},
    {"run", go<Run>, 2.6f, None},
    {"skid", skid, 4, Left},
};

} // namespace
} // namespace stage::motions
