// Poses of the arms, and gestures of the hands.
#include "stage/figure/motions/Motion.h"

namespace stage::motions {
namespace {

// A row of targets for the arm and hand at full weight. Fields a row leaves out keep the defaults
// of FigureArm, so "down" is simply the default arm with a fist.
struct ArmPose {
    const char* name;
    FigureArm arm;
    HandShape hand;
};
constexpr float BehindHead = FigureArm::BehindHead, BehindBody = FigureArm::BehindBody;
// A hand on the head, so far outward and upward from the nose.
constexpr FigureArm touching(float x, float y, float wrist, float elbow = 1) {
    // The place goes into the head pin at full pin weight. Raise 40 and reach 0.7 are the same for
    // each spot, and callers vary the wrist and, for eyes and head, the elbow.
    return {40, 0.7f, elbow, wrist, 1, 4, 1, 0, {x, y, 1}};
}
// The numbers go by position, as in handAt(): raise, reach, elbow, wrist, level, shrug, drop,
// depth. Raise counts from hanging: "out" at 82 is nearly sideways, "high" at 138 well above that,
// and a negative one such as "cross" at -62 takes the arm across the body.
constexpr ArmPose ArmPoses[] = {
    {"down", {}, Fist},
    {"up", {128, 1.45f, 1, 0, 0, 10, 0, BehindHead}, Open},
    {"high", {138, 1.8f, 0.9f, 0, 0, 16, 0, BehindHead}, Open},
    {"out", {82, 0.92f, 1, -8, 0, 2}, Open},
    {"spread", {102, 1.02f, 1, -8, 0, 6}, Open},
    {"low", {54, 1, 1, 16, 0, 0}, Open},
    {"shrug", {78, 0.8f, 1, -66, 1, 22, 1}, Open},
    {"hips", {23, 0.72f, 1.35f, 0, 0, 0}, Fist},
    {"tummy", {-26, 0.64f, 1.1f, 12, 0, 0}, Back},
    {"chest", {-42, 0.5f, 1, 56, 1, 0, 1}, Back},
    {"front", {42, 0.6f, 1, -30, 1, 0, 1}, Open},
    {"fists", {76, 0.7f, 1, 0, 1, 4, 1}, Fist},
    {"chin", touching(24, -122, 24), Fist},
    {"mouth", touching(26, -80, 30), Back},
    {"cheek", touching(128, -56, -8), Back},
    {"eyes", touching(62, 22, 14, 2.1f), Back},
    {"ear", touching(186, -6, -14), Open},
    {"head", touching(150, 46, 34, 1.5f), Back},
    {"thumb", {84, 0.8f, 1, -84, 1, 8, 1}, Thumb},
    {"board", {48, 0.84f, 1, 70, 1, 4, 1}, Grip},
    {"carry", {142, 1.8f, 1.2f, 20, 1, 16, 0, BehindHead}, Open},
    {"handlebar", {8, 0.52f, 1.3f, 150, 1, 4}, Grip},
    {"ropes", {100, 0.72f, 1, 0, 1, 6, 1}, Grip},
    {"kangaroo", {-8, 0.3f, 0.9f, 172, 1, 6, 1}, Back},
    {"penguin", {30, 0.98f, 0.3f, 66, 0, 0}, Back},
    {"balloon", {96, 1.05f, 1, 0, 1, 4, 1}, Grip},
    {"back", {-6, 0.8f, 1.3f, 0, 0, 0, 0, BehindBody}, Fist},
    {"cross", {-62, 0.86f, 1, 70, 1, 4, 1}, Fist},
};

// The tail hangs on the left, just where a finger or thumb would be seen against it.
void keepTailAway(Pose& p, Side side, float by, float weight) {
    // The tail swings with the raw weight, so it overshoots together with the arm. The tuck is
    // clamped to at most 0.25 and taken as a maximum, so a stronger tuck from an earlier motion
    // stays.
    if (side == Side::Right) return;
    p.tail -= by * weight;
    p.tuck = std::max(p.tuck, 0.25f * plain(weight));
}

// The angle is added after the blend, by the same weight. From a raise of 0 to "out" at half
// weight the arm gets 41, and an angle of 10 adds 5, which makes 46. Only the thumb pose moves the
// tail aside.
void arms(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    const ArmPose& to = ArmPoses[b.pick];
    for (const Side side : BothSides) {
        if (!b.does(side)) continue;
        pose(p, hands, side, to.arm, to.hand, m.weight);
        p.arm(side).raise += b.angle * m.weight;
        if (to.hand == Thumb) keepTailAway(p, side, 44, m.weight);
    }
}

void clap(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    // The hands meet at the full cycle, stay together for a moment and are furthest apart in between.
    const float apart = smooth(0.3f, 1, hill(m.cycle)) * b.amount;
    // Both arms are posed whatever sides the beat names, since the hands must meet. They go from
    // 24 outward when together to 150 when apart.
    for (const Side side : BothSides)
        pose(p, hands, side,
             handAt(mix(24.f, 150.f, apart), mix(-128.f, -122.f, apart), mix(8.f, -22.f, apart), 4 * apart), Edge,
             m.weight);
    // Set, not added, so it replaces an earlier spark. It is full when the hands touch, half at
    // apart 0.2 and gone from 0.4 on. The second factor holds it back until the weight passes 0.8,
    // so nothing sparks while the arms are still coming in.
    p.spark = std::max(0.f, 1 - 2.5f * apart) * smooth(0.8f, 1, m.weight);
    p.headY += 9 * m.weight * apart;
    p.hipY -= 12 * m.weight * (1 - apart);
    p.stretch += 0.035f * m.weight * (apart - 0.5f);
    p.lookY += 0.25f * m.weight * apart;
    // A quarter of the clapping rate: head and hips spend two claps on one side and the next two
    // on the other.
    p.tilt += 7 * m.weight * wave(m.cycle / 4);
    p.hipX += 9 * m.weight * wave(m.cycle / 4);
}

void waveHand(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    for (const Side side : BothSides) {
        if (!b.does(side)) continue;
        const float swinging = wave(m.cycle) * b.amount, out = outward(side);
        // The wrist follows the arm 0.14 of a cycle late, which makes the hand trail. At amount 1
        // its angle runs from -52 to 0 while the arm goes 10 to either side of its middle.
        const float flick = 26 * wave(m.cycle - 0.14f) * b.amount;
        pose(p, hands, side, {114 + b.angle + 10 * swinging, 1.2f, 1.1f, flick - 26, 1, 10}, Open, m.weight);
        // The body answers to a single waving arm. When left and right are both given it gets
        // nothing from here.
        if (!(b.left && b.right)) {
            p.lean += out * (5 + 1.5f * swinging) * m.weight;
            p.tilt += out * (5 + 3 * swinging) * m.weight;
            p.hipX += out * 9 * m.weight;
        }
    }
}

void point(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    const float push = 0.1f * wave(m.cycle) * b.amount;
    for (const Side side : BothSides) {
        if (!b.does(side)) continue;
        // Up wins if up and down are both given, and the angle shifts whichever base was chosen.
        const float raise = (b.up ? 126.f : b.down ? 56.f : 98.f) + b.angle;
        // The elbow stays by the body; only upward the arm must stretch, to get past the head.
        const float reach = mix(0.8f, 1.1f, smooth(100, 135, raise)) + push;
        // The hand has its own direction here, 0 being up and minus outward, so the finger has to
        // be turned along with the arm: a raise of 98 gives -74, nearly level, 126 gives -46, and
        // 56 gives -116, pointing down.
        pose(p, hands, side, {raise - 14, reach, 1, raise - 172, 1, 4, 1}, Point, m.weight);
        // The lean contains the push, so at amount 1 it moves between 2 and 6 in time with the
        // reaching arm.
        p.lean -= outward(side) * (4 + 20 * push) * m.weight;
        p.hipX += outward(side) * 8 * m.weight;
        keepTailAway(p, side, b.down ? 70 : 44, m.weight);
    }
}

void wag(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // a raised finger that says no
    for (const Side side : BothSides) {
        if (!b.does(side)) continue;
        keepTailAway(p, side, 44, m.weight);
        // The hand shifts by 10 to each side, but most of the wagging comes from the wrist, which
        // turns by 24 and follows 0.06 of a cycle later.
        pose(p, hands, side,
             handAt(226 + 10 * wave(m.cycle) * b.amount, -74, -16 - 24 * wave(m.cycle - 0.06f) * b.amount, 2), Point,
             m.weight);
    }
}

void count(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // one, two, three on the fingers
    constexpr HandShape Fingers[] = {Point, Two, Three};
    // The whole part of the cycle picks the fingers: 0.9 shows one, 1.2 shows two, and from 2 on
    // it stays at three, however long the beat. The cycle must not be negative. Fingers change at
    // whole cycles, where hill() is 0 and the hand is at its lowest.
    const auto shown = std::min(std::size_t(m.cycle), std::size(Fingers) - 1);
    for (const Side side : BothSides)
        if (b.does(side))
            pose(p, hands, side, handAt(204, -34 + 22 * hill(m.cycle) * b.amount, -6, 10), Fingers[shown], m.weight);
}

void refuse(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // the hands cross and part: no, not that one
    // Crossed at the full cycle, furthest apart at the half. Crossed means 26 beyond the middle of
    // the body for each hand, hence the negative start in handAt().
    const float apart = (0.5f - 0.5f * swing(m.cycle)) * b.amount;
    for (const Side side : BothSides)
        pose(p, hands, side, handAt(mix(-26.f, 176.f, apart), mix(-112.f, -92.f, apart), mix(42.f, -28.f, apart), 6),
             Open, m.weight);
    p.hipY -= 7 * (1 - apart) * m.weight;
}

void roll(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // the hands go round each other
    for (const Side side : BothSides) {
        // Half a cycle between the hands keeps them at opposite points of the ring: at cycle 0 the
        // left is at height -100 and the right at -172.
        const float turn = m.cycle + inTurn(side);
        pose(p, hands, side, handAt(22 + 14 * wave(turn) * b.amount, -136 + 36 * swing(turn) * b.amount, 90, 0), Fist,
             m.weight);
    }
    p.hipY -= 9 * m.weight * hill(m.cycle);
    p.tilt += 5 * m.weight * wave(m.cycle / 2);
}

void pump(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // "yes!": the fist comes down hard
    // Squaring rounds the sharp foot of hill(), so the fist lingers at the top before it drops. It
    // is lowest at the half cycle, and hips, head and stretch follow the same number.
    const float down = std::pow(hill(m.cycle), 2.f) * b.amount;
    for (const Side side : BothSides)
        if (b.does(side))
            pose(p, hands, side, handAt(mix(226.f, 150.f, down), mix(40.f, -104.f, down), -10, mix(14.f, 0.f, down)),
                 Fist, m.weight);
    p.hipY -= 20 * down * m.weight;
    p.headY -= 6 * down * m.weight;
    p.stretch += (0.03f - 0.07f * down) * m.weight;
}

void flap(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // both arms up and down at the sides
    // The raise runs from 44 to 116 at amount 1. The wrist uses swing() instead, so it bends most
    // while the arm passes the middle.
    const float up = wave(m.cycle) * b.amount;
    for (const Side side : BothSides)
        if (b.does(side))
            pose(p, hands, side, {80 + 36 * up, 0.98f + 0.12f * up, 1, -30 * swing(m.cycle), 0, 4 + 6 * up}, Open,
                 m.weight);
}

void alternate(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // raises one arm after the other
    for (const Side side : BothSides) {
        // The two sides add up to 1, so one arm sinks exactly as the other rises. Halfway both are
        // at 0.5 and, being above 0.3, both hands are open.
        const float up = 0.5f + 0.5f * swing(m.cycle) * outward(side);
        pose(
            p, hands, side,
            {mix(24.f, 128.f, smooth(up)) * b.amount, mix(0.74f, 1.4f, smooth(up)), 1.2f, 0, 0, 10 * up, 0, BehindHead},
            up > 0.3f ? Open : Fist, m.weight);
    }
}

// "arms" and "arm" share function and table and differ in the sides they start with, so a change
// to arms() or a row shows in both.
const FigureMotions motions{
    {"arms", arms, 0, Both, Plain, oneOf<ArmPoses>},
    {"arm", arms, 0, Left, Plain, oneOf<ArmPoses>},
    {"clap", clap, 3.4f, Both},
    {"wave", waveHand, 1.9f, Left, Rhythm},
    {"point", point, 1.5f, Left},
    {"wag", wag, 2.4f, Left},
    {"count", count, 1, Left},
    {"refuse", refuse, 1.2f, Both},
    {"roll", roll, 2, Both},
    {"pump", pump, 1.6f, Left},
    {"flap", flap, 2, Both, Rhythm},
    {"alternate", alternate, 1, Both, Rhythm},
};

} // namespace
} // namespace stage::motions
