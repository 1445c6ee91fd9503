// Sitting, lying, and holding on to what carries a figure or is pushed by it.
#include "stage/figure/motions/Motion.h"

namespace stage::motions {
namespace {

// On the ground, the soles towards the viewer.
void sitDown(Pose& p, const Beat& b, const Moment& m, float way) {
    const float weight = std::clamp(m.weight, 0.f, 1.05f) * b.amount;
    p.hipY -= 66 * weight;
    p.sitting = std::max(p.sitting, weight);
    for (const Side side : BothSides) {
        FigureFoot& foot = p.foot(side);
        foot.x += (way != 0 ? way * 118 : outward(side) * 42) * weight;
        foot.y += (way != 0 ? 0 : 8) * weight;
        foot.turn += (way != 0 ? 62 : -20) * weight;
        take(foot.sole, 1, weight);
        if (way == 0) p.arm(side).raise += 24 * weight; // clear of the feet
    }
}

// On a seat at the height y: the knees come forward, the feet dangle and swing in turn.
void sitOn(Pose& p, const Beat& b, const Moment& m, float way) {
    const float weight = plain(m.weight);
    take(p.hipX, 0, weight);
    p.y += (b.prop.y - FigureStance::SeatHeight + 10) * weight;
    p.hipY -= 14 * weight;
    p.stretch -= 0.03f * weight;
    take(p.sitting, 1, weight);
    take(p.shadow, 0, weight);
    for (const Side side : BothSides) {
        const float forward = wave(m.cycle + inTurn(side)) * b.amount;
        FigureFoot& foot = p.foot(side);
        foot.x += (way != 0 ? way * (76 + 18 * forward) : outward(side) * (16 + 4 * forward)) * weight;
        foot.y += (way != 0 ? -18 + 6 * forward : -16 + 12 * forward) * weight;
        foot.turn += (way != 0 ? 14 + 16 * forward : -16) * weight;
        take(foot.sole, 1, weight);
    }
}

void sit(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float way = b.left != b.right ? b.way() : 0;
    if (way != 0) turnTo(p, way, m.weight);
    (b.on ? sitOn : sitDown)(p, b, m, way);
}

// On the back, the feet to the given side. The head is the thickest of a figure, so the body slopes up to it.
void lie(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float weight = plain(m.weight), way = b.way();
    p.turn += way * 74 * weight;
    p.x += way * 60 * weight;
    p.y -= 122 * weight * weight * weight;
    p.tilt -= way * 16 * weight;
    take(p.facing, way * 0.8f, weight);
    take(p.lookX, way * 0.3f, weight);
    take(p.lying, 1, weight);
    take(p.tuck, 1, weight);
    for (const Side side : BothSides) p.foot(side).y -= 18 * weight;
}

void slide(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // on the belly, head first, looking ahead
    const float weight = plain(m.weight), way = b.way();
    turnTo(p, way, weight);
    p.turn -= way * (76 + 2 * wave(m.cycle) * b.amount) * weight;
    p.x -= way * 20 * weight;
    p.y -= 118 * weight * weight * weight;
    p.tilt += way * 58 * weight;
    p.headX += way * 56 * weight;
    p.headY -= 10 * weight;
    take(p.lying, 1, weight);
    for (const Side side : BothSides) {
        const float kicking = wave(m.cycle + inTurn(side)) * b.amount;
        p.foot(side).x -= way * (24 + 20 * kicking) * weight;
        p.foot(side).turn -= (70 + 14 * kicking) * weight;
        pose(p, hands, side, swung(side, way, -52 + 12 * kicking, 1.1f), Back, weight);
    }
}

void pedal(Pose& p, Hands&, const Beat& b, const Moment& m) { // the feet go round in the air before the body
    for (const Side side : BothSides) {
        const float turn = m.cycle + inTurn(side);
        p.foot(side).x += b.way() * (74 + 36 * swing(turn)) * b.amount * m.weight;
        p.foot(side).y += (36 - 30 * wave(turn)) * b.amount * m.weight;
        p.foot(side).turn += (34 + 16 * swing(turn)) * m.weight;
    }
}

void paddle(Pose& p, Hands&, const Beat& b, const Moment& m) { // the near foot pushes a scooter on from the ground at y
    const float way = b.way(), behind = -swing(m.cycle), down = smooth(-0.5f, 0.5f, wave(m.cycle));
    FigureFoot& foot = p.foot(way > 0 ? Side::Right : Side::Left);
    foot.x += way * (-34 - 78 * behind) * m.weight;
    foot.y += (mix(26.f, b.prop.y, down) + 56 * smooth(0.3f, 1, behind)) * m.weight;
    foot.turn -= 74 * std::max(0.f, behind) * m.weight;
    p.hipY -= 12 * down * m.weight;
    p.lean -= way * (12 + 7 * behind) * m.weight;
}

void hold(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // a handle at x, y of the node
    for (const Side side : BothSides)
        if (b.does(side))
            pose(p, hands, side, holding(side, {b.prop.x + outward(side) * b.apart / 2, b.prop.y}), Grip, m.weight);
}

void steer(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // turns a wheel to and fro, a hand at each side
    const float turn = 20 * wave(m.cycle) * b.amount;
    FigureProp wheel = b.prop;
    wheel.place = FigureProp::Place::Ground;
    wheel.layer = FigureProp::Layer::Held;
    wheel.turn += turn;
    show(hands, wheel, m.weight);
    for (const Side side : BothSides) {
        const Vec2 rim = heading(outward(side) * 100 + turn) * (b.apart / 2);
        pose(p, hands, side, holding(side, Vec2{wheel.x, wheel.y} + rim), Grip, m.weight);
    }
    p.tilt += turn * 0.2f * m.weight;
}

void tuck(Pose& p, Hands&, const Beat&, const Moment& m) { take(p.tuck, 1, plain(m.weight)); }

void ride(Pose& p, Hands&, const Beat& b, const Moment& m) { // on a swing: to and fro around a point far above
    const float to = wave(m.cycle) * b.amount * m.weight;
    p.turn += 9 * to;
    p.x += 78 * to;
    p.y += 11 * to * to;
    p.tilt -= 4 * to;
    p.foot(Side::Left).x += 16 * swing(m.cycle - 0.15f) * m.weight;
    p.foot(Side::Right).x += 16 * swing(m.cycle - 0.1f) * m.weight;
}

const FigureMotions motions{
    {"sit", sit, 0.8f, None},       {"lie", lie, 0, Left},      {"pedal", pedal, 2.5f, Left},
    {"paddle", paddle, 1.1f, Left}, {"hold", hold, 0, Both},    {"steer", steer, 0.6f, Both, Plain, thingNamed},
    {"tuck", tuck, 0, Both},        {"ride", ride, 0.5f, Both}, {"slide", slide, 1.5f, Left},
};

} // namespace
} // namespace stage::motions
