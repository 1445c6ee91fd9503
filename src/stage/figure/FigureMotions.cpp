// The library of motions that all clips are made of. A motion gets the pose as the lines above it left it, and takes
// it to where it wants it by its weight. Whatever repeats does so in whole cycles, so that loops join.
#include "stage/figure/FigureMotions.h"

#include <cstring>

#include "stage/figure/FigureCurves.h"
#include "stage/figure/FigureLook.h"

namespace stage {

namespace {

using Pose = FigurePose;
using Hands = FigureHands;
using Beat = FigureBeat;
using Moment = FigureMoment;

float wave(float cycle) { return std::sin(cycle * 6.2831853f); }
float swing(float cycle) { return std::cos(cycle * 6.2831853f); }
// Up and down once a cycle, sharp at the foot.
float hill(float cycle) { return std::abs(std::sin(cycle * 3.14159265f)); }
float part(float x) { return x - std::floor(x); }
void take(float& number, float target, float weight) { number += (target - number) * weight; }

// --- Arms ---------------------------------------------------------------------------------------------------------

struct ArmPose {
    const char* name;
    FigureArm arm;
    HandShape hand;
};
constexpr HandShape Fist = HandShape::Fist, Open = HandShape::Open, Point = HandShape::Point, Thumb = HandShape::Thumb,
                    Back = HandShape::Back;
constexpr ArmPose ArmPoses[] = {
    {"down", {}, Fist},
    {"up", {135, 1.45f, 1, 0, 0, 12}, Open},
    {"high", {150, 1.7f, 1, 0, 0, 16}, Open},
    {"out", {90, 1.16f, 1, 0, 0, 2}, Open},
    {"spread", {116, 1.2f, 1, 0, 0, 6}, Open},
    {"low", {52, 1.06f, 1, 20, 0, 0}, Open},
    {"shrug", {64, 0.9f, 1, 78, 1, 28, 1}, Open},
    {"hips", {17, 0.76f, 1.15f, 0, 0, 0}, Fist},
    {"tummy", {-24, 0.74f, 1, 0, 0, 0}, Open},
    {"chest", {-48, 0.52f, 1, 0, 0, 0}, Open},
    {"front", {20, 0.5f, 1, -12, 1, 0}, Open},
    {"fists", {62, 0.58f, 0.8f, -8, 1, 4}, Fist},
    {"chin", {-144, 0.56f, -0.8f, -14, 1, 0}, Fist},
    {"mouth", {-152, 0.86f, -0.6f, -18, 1, 0}, Fist},
    {"cheek", {154, 1.05f, 1.75f, -24, 1, 0}, Open},
    {"eyes", {183, 1.2f, 2, -4, 1, 16}, Back},
    {"ear", {146, 1.62f, 1, -30, 1, 14}, Open},
    {"head", {168, 2.05f, 0.5f, -40, 1, 18}, Open},
    {"thumb", {92, 0.84f, 0.9f, -84, 1, 10, 1}, Thumb},
    {"board", {34, 0.66f, 1, -70, 1, 4}, Fist},
    {"carry", {150, 1.7f, 1.5f, -30, 1, 14}, Open},
    {"ropes", {104, 0.68f, 1, 0, 1, 6}, Fist},
    {"kangaroo", {26, 0.42f, 1.1f, -150, 1, 6}, Fist},
    {"penguin", {38, 0.96f, 1, 62, 0, 0}, Open},
    {"balloon", {96, 0.66f, 1, 0, 1, 4}, Fist},
    {"back", {34, 0.62f, 1.2f, 0, 0, 0}, Fist},
    {"cross", {-76, 0.94f, 1, 0, 0, 10, 1}, Fist},
};
int armPose(std::string_view name, const FigureLook&) {
    const ArmPose* pose = named(ArmPoses, name);
    return pose ? int(pose - ArmPoses) : -1;
}
void setArm(FigureArm& arm, const FigureArm& to, float weight) {
    take(arm.raise, to.raise, weight);
    take(arm.reach, to.reach, weight);
    take(arm.elbow, to.elbow, weight);
    take(arm.wrist, to.wrist, weight);
    take(arm.level, to.level, std::clamp(weight, 0.f, 1.f));
    take(arm.shrug, to.shrug, weight);
    take(arm.drop, to.drop, std::clamp(weight, 0.f, 1.f));
}
// The arm whose wrist is so far outward from the middle of the body and so far above the neck. The hand keeps its own
// direction, 0 is up.
FigureArm handAt(float x, float y, float wrist, float shrug = 0) {
    const Vec2 way = Vec2{x, y} - FigureStance::Shoulder;
    const float raise = headingOf(way);
    return {raise < -120 ? raise + 360 : raise, length(way) / FigureStance::ArmLength, 1, wrist, 1, shrug, 1};
}
void setHand(Hands& hands, Side side, HandShape shape, float weight) {
    if (weight > 0.45f) hands.shapes[std::size_t(side)] = shape;
}
void pose(Pose& p, Hands& hands, Side side, const FigureArm& arm, HandShape hand, float weight) {
    setArm(p.arm(side), arm, weight);
    setHand(hands, side, hand, weight);
}

void arms(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    const ArmPose& to = ArmPoses[b.pick];
    for (const Side side : BothSides) {
        if (!b.does(side)) continue;
        pose(p, hands, side, to.arm, to.hand, m.weight);
        p.arm(side).raise += b.angle * m.weight;
    }
}

void clap(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    // The hands meet at the full cycle and are furthest apart in between.
    const float apart = std::pow(hill(m.cycle), 0.8f) * b.amount;
    for (const Side side : BothSides)
        pose(p, hands, side,
             handAt(mix(14.f, 212.f, apart), mix(-118.f, -84.f, apart), mix(-6.f, 30.f, apart), 4 + 8 * apart), Open,
             m.weight);
    p.headY += 9 * m.weight * apart;
    p.hipY -= 12 * m.weight * (1 - apart);
    p.stretch += 0.035f * m.weight * (apart - 0.5f);
    p.lookY += 0.25f * m.weight * apart;
    p.tilt += 7 * m.weight * wave(m.cycle / 4);
    p.hipX += 9 * m.weight * wave(m.cycle / 4);
}

void waveHand(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    for (const Side side : BothSides) {
        if (!b.does(side)) continue;
        const float swinging = wave(m.cycle) * b.amount, out = outward(side);
        pose(p, hands, side, {110 + b.angle + 17 * swinging, 1.3f, 1.5f, 26 * wave(m.cycle - 0.14f) * b.amount, 0, 10},
             Open, m.weight);
        if (!(b.left && b.right)) {
            p.lean += out * (5 + 1.5f * swinging) * m.weight;
            p.tilt -= out * (6 + 3 * swinging) * m.weight;
            p.hipX += out * 9 * m.weight;
        }
    }
}

void point(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    const float push = 0.1f * wave(m.cycle) * b.amount;
    for (const Side side : BothSides) {
        if (!b.does(side)) continue;
        const float raise = b.up ? 130 : b.down ? 48 : 98;
        pose(p, hands, side, {raise + b.angle, (b.up ? 1.45f : 1.25f) + push, 1, 0, 0, 6}, Point, m.weight);
        p.lean -= outward(side) * (6 + 20 * push) * m.weight;
        p.hipX += outward(side) * 8 * m.weight;
    }
}

void wag(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // a raised finger that says no
    for (const Side side : BothSides)
        if (b.does(side))
            pose(p, hands, side,
                 handAt(176 + 26 * wave(m.cycle) * b.amount, -30, 10 + 30 * wave(m.cycle - 0.06f) * b.amount, 10),
                 Point, m.weight);
}

void refuse(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // the hands cross and part: no, not that one
    const float apart = (0.5f - 0.5f * swing(m.cycle)) * b.amount;
    for (const Side side : BothSides)
        pose(p, hands, side, handAt(mix(-42.f, 164.f, apart), mix(-112.f, -92.f, apart), mix(-24.f, 30.f, apart), 6),
             Open, m.weight);
    p.hipY -= 7 * (1 - apart) * m.weight;
}

void roll(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // the hands go round each other
    for (const Side side : BothSides) {
        const float turn = m.cycle + (side == Side::Left ? 0.f : 0.5f);
        pose(p, hands, side, handAt(10 + 24 * wave(turn) * b.amount, -116 + 40 * swing(turn) * b.amount, -60, 6), Fist,
             m.weight);
    }
    p.hipY -= 9 * m.weight * hill(m.cycle);
    p.tilt += 5 * m.weight * wave(m.cycle / 2);
}

void pump(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // "yes!": the fist comes down hard
    const float down = std::pow(hill(m.cycle), 2.f) * b.amount;
    for (const Side side : BothSides)
        if (b.does(side))
            pose(p, hands, side, handAt(mix(178.f, 122.f, down), mix(44.f, -104.f, down), -6, mix(14.f, 0.f, down)),
                 Fist, m.weight);
    p.hipY -= 20 * down * m.weight;
    p.headY -= 6 * down * m.weight;
    p.stretch += (0.03f - 0.07f * down) * m.weight;
}

void flap(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // both arms up and down at the sides
    const float up = wave(m.cycle) * b.amount;
    for (const Side side : BothSides)
        if (b.does(side))
            pose(p, hands, side, {74 + 42 * up, 1.14f, 1, -30 * swing(m.cycle), 0, 4 + 6 * up}, Open, m.weight);
}

void alternate(Pose& p, Hands& hands, const Beat& b, const Moment& m) { // raises one arm after the other
    for (const Side side : BothSides) {
        const float up = 0.5f + 0.5f * swing(m.cycle) * outward(side);
        pose(p, hands, side, {mix(44.f, 133.f, smooth(up)) * b.amount, mix(0.8f, 1.5f, up), 1, 0, 0, 12 * up}, Open,
             m.weight);
    }
}

// --- Head and face ------------------------------------------------------------------------------------------------

struct Face {
    const char* name;
    float lid, lower, brow, frown, eyeSize, pupil, smileEyes, open, wide, round, smile, teeth;
};
constexpr Face Faces[] = {
    {"calm", 0, 0, 0, 0, 1, 1, 0, 0.32f, 1, 0, 1, 0},
    {"smile", 0.03f, 0.12f, 0.25f, 0, 1, 1, 1, 0.05f, 1.25f, 0, 1.3f, 0},
    {"happy", 0, 0.12f, 0.6f, 0, 1.08f, 1.05f, 1, 0.9f, 1.34f, 0, 1.2f, 0},
    {"laughing", 1, 0.4f, 0.7f, 0, 1, 1, 1, 1.1f, 1.4f, 0, 1.2f, 0},
    {"blissful", 1, 0, 0.35f, -0.2f, 1, 1, 1, 0.1f, 1.1f, 0, 1.2f, 0},
    {"wow", 0, 0, 1.2f, -0.2f, 1.25f, 1, 0, 0.95f, 1.1f, 0.85f, 0.4f, 0},
    {"oh", 0, 0, 0.9f, -0.4f, 1.12f, 0.95f, 0, 0.55f, 0.95f, 1, 0.2f, 0},
    {"grin", 0.06f, 0.3f, 0.5f, 0, 1.02f, 1, 1, 0.75f, 1.45f, 0, 1, 1},
    {"sad", 0.18f, 0, 0.2f, -1.3f, 1, 1.08f, 0, 0.02f, 0.85f, 0, -1.5f, 0},
    {"sorry", 0.06f, 0, 0.5f, -1.2f, 1.06f, 1.05f, 0, 0.12f, 0.85f, 0, -0.9f, 0},
    {"no", 0.1f, 0, 0.2f, -0.5f, 1.03f, 1, 0, 0.05f, 0.85f, 0, -0.8f, 0},
    {"stern", 0.2f, 0.05f, -0.2f, 0.9f, 1, 0.95f, 0, 0.02f, 0.75f, 0, -0.2f, 0},
    {"thinking", 0.1f, 0, 0.6f, 0.2f, 1.04f, 0.95f, 0, 0.05f, 0.6f, 0.5f, -0.4f, 0},
    {"sly", 0.36f, 0.22f, 0.1f, 0.4f, 1, 1, 1, 0.03f, 1.15f, 0, 1.2f, 0},
    {"effort", 0.3f, 0.25f, 0, 0.6f, 1, 0.95f, 0, 0.3f, 0.95f, 0, 0, 1},
    {"dizzy", 0.35f, 0.1f, 0.5f, -0.7f, 1, 0.8f, 0, 0.3f, 0.8f, 0.3f, 0.1f, 0},
    {"puff", 0.2f, 0.2f, 0.3f, 0, 1, 1, 1, 0.16f, 0.6f, 1, 0.2f, 0},
    {"sleepy", 0.62f, 0, 0.2f, -0.4f, 1, 1, 0, 0.05f, 0.8f, 0, 0.6f, 0},
    {"asleep", 1, 0, 0.1f, -0.3f, 1, 1, 0, 0.08f, 0.6f, 0.4f, 0.5f, 0},
    {"scared", 0, 0, 0.9f, -1, 1.16f, 0.72f, 0, 0.5f, 0.9f, 0.2f, -0.6f, 0.8f},
    {"wink", 0, 0.2f, 0.4f, 0, 1, 1, 1, 0.5f, 1.15f, 0, 1.1f, 0},
};
int faceNamed(std::string_view name, const FigureLook&) {
    const Face* face = named(Faces, name);
    return face ? int(face - Faces) : -1;
}

void face(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const Face& f = Faces[b.pick];
    const float weight = std::clamp(m.weight, 0.f, 1.f);
    for (const Side side : BothSides) {
        FigureEye& eye = p.eye(side);
        take(eye.lid, f.lid, f.lid == 1 ? smooth(0.35f, 0.65f, weight) : weight); // half shut eyes look cross
        take(eye.lower, f.lower, weight);
        take(eye.brow, f.brow, m.weight);
        take(eye.frown, f.frown, m.weight);
    }
    take(p.eyeSize, f.eyeSize, m.weight);
    take(p.pupil, f.pupil, weight);
    take(p.smileEyes, f.smileEyes, weight);
    take(p.mouthOpen, f.open, weight);
    take(p.mouthWide, f.wide, m.weight);
    take(p.mouthRound, f.round, weight);
    take(p.smile, f.smile, weight);
    take(p.teeth, f.teeth, weight);
    if (std::strcmp(f.name, "wink") == 0) take(p.eye(b.right ? Side::Right : Side::Left).lid, 1, weight);
}

void blink(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float shut = std::min(1.f, 4 * std::max(0.f, std::sin(part(m.cycle) * 3.14159265f))) * b.amount;
    for (const Side side : BothSides) p.eye(side).lid = std::max(p.eye(side).lid, shut);
}

void brows(Pose& p, Hands&, const Beat& b, const Moment& m) {
    for (const Side side : BothSides)
        if (b.does(side)) p.eye(side).brow += b.amount * m.weight * (b.times > 1 ? hill(m.cycle) : 1.f);
}

// Syllables, when nothing sounds that the mouth could follow.
void talk(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float syllable = hill(m.cycle), vowel = wave(m.cycle * 0.37f + 0.2f);
    const float weight = std::clamp(m.weight, 0.f, 1.f);
    take(p.mouthOpen, 0.08f + 0.62f * syllable * (0.7f + 0.3f * vowel) * b.amount, weight);
    take(p.mouthRound, std::max(0.f, vowel) * 0.6f, weight);
    take(p.mouthWide, 0.95f, weight);
    p.headY += 2 * syllable * weight;
    p.tilt += 2 * wave(m.cycle / 4) * weight;
}

void nod(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float down = hill(m.cycle) * b.amount * m.weight;
    p.lookY += 0.25f * b.amount * m.weight - 1.25f * down;
    p.headY -= 20 * down;
    p.hipY -= 5 * down;
    p.hair += 8 * down;
}

void shake(Pose& p, Hands&, const Beat& b, const Moment& m) {
    // Stays at each side for a moment, so that the turn is seen.
    const float turn = std::clamp(1.35f * wave(m.cycle), -1.f, 1.f) * b.amount * m.weight;
    p.lookX += 1.2f * turn;
    p.gazeX -= 0.6f * turn;
    p.tilt -= 5 * turn;
    p.headX += 10 * turn;
    p.facing += 0.15f * turn;
}

void tilt(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float repeated = b.times > 1 ? wave(m.cycle) : 1;
    p.tilt -= b.way() * 13 * b.amount * m.weight * repeated;
    p.headX += b.way() * 5 * b.amount * m.weight * repeated;
}

void look(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float x = (b.left ? 1.f : 0.f) - (b.right ? 1.f : 0.f), y = (b.up ? 1.f : 0.f) - (b.down ? 1.f : 0.f);
    // The eyes are there first.
    const float eyes = std::clamp(m.weight * 2.5f, 0.f, 1.f);
    p.gazeX += x * 0.9f * b.amount * eyes;
    p.gazeY += y * 0.9f * b.amount * eyes;
    p.lookX += x * 0.95f * b.amount * m.weight;
    p.lookY += y * 0.95f * b.amount * m.weight;
    p.facing += x * 0.35f * b.amount * m.weight;
    p.headX += x * 9 * b.amount * m.weight;
    p.headY += y * 8 * b.amount * m.weight;
    p.tilt += (y > 0 ? x * 5 : -x * 3) * b.amount * m.weight;
}

void gaze(Pose& p, Hands&, const Beat& b, const Moment& m) {
    p.gazeX += ((b.left ? 1.f : 0.f) - (b.right ? 1.f : 0.f)) * b.amount * m.weight;
    p.gazeY += ((b.up ? 1.f : 0.f) - (b.down ? 1.f : 0.f)) * b.amount * m.weight;
}

void laugh(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float shaking = hill(m.cycle) * b.amount, weight = std::clamp(m.weight, 0.f, 1.f);
    for (const Side side : BothSides) {
        take(p.eye(side).lid, 1, smooth(0.35f, 0.65f, weight));
        take(p.eye(side).lower, 0.4f, weight);
        p.eye(side).brow += 0.5f * weight;
        p.arm(side).shrug += 14 * shaking * weight;
    }
    take(p.smileEyes, 1, weight);
    take(p.mouthOpen, 0.85f + 0.35f * shaking, weight);
    take(p.mouthWide, 1.4f, weight);
    take(p.mouthRound, 0, weight);
    take(p.smile, 1.1f, weight);
    p.bow -= 3 * weight;
    p.lookY += 0.35f * weight;
    p.headY += 13 * shaking * weight;
    p.hipY -= 7 * (1 - shaking) * weight;
    p.stretch += 0.04f * (shaking - 0.5f) * weight;
    p.tilt += 8 * wave(m.cycle / 6) * weight;
}

// --- Body ---------------------------------------------------------------------------------------------------------

// A jump from the ground back to the ground: crouch, flight, landing. Gives the height, 0 to 1, and bends the body.
float leap(Pose& p, float t, float amount, float weight) {
    constexpr float Off = 0.24f, Land = 0.78f;
    float height = 0, squash = 0;
    if (t < Off)
        squash = std::sin(t / Off * 3.14159265f * 0.94f);
    else if (t < Land) {
        const float flight = (t - Off) / (Land - Off);
        height = 4 * flight * (1 - flight);
        p.stretch += 0.12f * amount * weight * (1 - height) * (flight < 0.5f ? 1.f : 0.6f);
    } else
        squash = std::sin((t - Land) / (1 - Land) * 3.14159265f) * (1 - 0.4f * (t - Land) / (1 - Land));
    p.hipY -= 36 * squash * std::min(1.2f, amount) * weight;
    p.stretch -= 0.1f * squash * amount * weight;
    p.headY -= 9 * squash * weight;
    p.y += 118 * height * amount * weight;
    for (const Side side : BothSides) {
        p.foot(side).y -= 10 * height * weight;
        p.foot(side).turn -= 24 * height * weight;
        p.foot(side).x += outward(side) * 16 * height * weight;
    }
    return height;
}

void jump(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    const float t = part(m.cycle) == 0 && m.cycle > 0 ? 1 : part(m.cycle);
    const float height = leap(p, t, b.amount, m.weight);
    // The arms swing back with the crouch and up with the flight.
    const float up = smooth(0.14f, 0.36f, t) * (1 - smooth(0.62f, 0.9f, t));
    for (const Side side : BothSides)
        pose(p, hands, side, {mix(34.f, 136.f, up), mix(0.95f, 1.45f, up), 1, 0, 0, 12 * up}, up > 0.4f ? Open : Fist,
             m.weight * (b.up ? 0.f : 1.f));
    p.lookY += 0.4f * height * m.weight;
}

void hop(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float t = part(m.cycle),
                height = std::max(0.f, std::sin((t - 0.12f) / 0.76f * 3.14159265f)) * float(t > 0.12f && t < 0.88f);
    const float ground = 1 - height;
    p.y += 42 * height * b.amount * m.weight;
    p.hipY -= 13 * ground * ground * b.amount * m.weight;
    p.stretch += (0.05f * height - 0.055f * ground * ground) * std::min(b.amount, 1.5f) * m.weight;
    for (const Side side : BothSides) p.foot(side).turn -= 14 * height * m.weight;
}

void bounce(Pose& p, Hands&, const Beat& b, const Moment& m) { // in the knees, the feet stay where they are
    const float down = 0.5f - 0.5f * swing(m.cycle);
    p.hipY -= 20 * down * b.amount * m.weight;
    p.stretch -= 0.03f * down * b.amount * m.weight;
    p.headY += 4 * wave(m.cycle - 0.1f) * b.amount * m.weight;
}

void sway(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float side = wave(m.cycle) * b.amount * m.weight;
    p.hipX += 20 * side;
    p.lean += 5 * side;
    p.tilt -= 7 * wave(m.cycle - 0.08f) * b.amount * m.weight;
    p.hipY -= 5 * std::abs(side);
}

void hips(Pose& p, Hands&, const Beat& b, const Moment& m) { // the hips go from side to side, the head stays
    const float side = wave(m.cycle) * b.amount * m.weight;
    p.hipX += 50 * side;
    p.lean += 18 * side;
    p.hipY -= 12 * std::abs(side);
    p.tilt -= 13 * side;
    p.facing += 0.3f * side;
    p.tail += 16 * wave(m.cycle - 0.2f) * m.weight;
}

void step(Pose& p, Hands&, const Beat& b, const Moment& m) { // a step to the left, a step to the right
    const float side = wave(m.cycle) * b.amount, moving = m.weight;
    p.hipX += 36 * side * moving;
    p.lean -= 4 * side * moving;
    p.tilt -= 9 * side * moving;
    for (const Side s : BothSides) {
        const float lifted = std::max(0.f, -outward(s) * swing(m.cycle - 0.25f));
        p.foot(s).y += 34 * lifted * b.amount * moving;
        p.foot(s).x += (20 * side + outward(s) * 10) * moving;
        p.foot(s).turn += 12 * lifted * moving;
    }
    p.hipY -= 10 * hill(m.cycle * 2 + 0.5f) * b.amount * moving;
}

void kick(Pose& p, Hands&, const Beat& b, const Moment& m) { // one leg after the other to its side
    const float turn = wave(m.cycle);
    for (const Side side : BothSides) {
        if (!b.does(side)) continue;
        const float out = outward(side), up = smooth(std::max(0.f, out * turn)) * b.amount * m.weight;
        p.foot(side).x += out * 58 * up;
        p.foot(side).y += 52 * up;
        p.foot(side).turn += 42 * up;
        p.hipX -= out * 20 * up;
        p.lean += out * 11 * up;
        p.tilt -= out * 9 * up;
    }
    p.hipY -= 7 * hill(m.cycle * 2) * m.weight;
}

void stamp(Pose& p, Hands&, const Beat& b, const Moment& m) {
    for (const Side side : BothSides) {
        if (!b.does(side)) continue;
        const float up = std::pow(std::max(0.f, outward(side) * wave(m.cycle)), 0.7f) * b.amount * m.weight;
        p.foot(side).y += 42 * up;
        p.foot(side).x += outward(side) * 12 * up;
        p.hipX -= outward(side) * 16 * up;
        p.lean += outward(side) * 7 * up;
    }
}

// Legs and body of walking and running: in place, the game moves the figure.
void stride(Pose& p, Hands& hands, const Beat& b, const Moment& m, bool runs) {
    const bool sideways = b.left != b.right;
    const float way = sideways ? b.way() : 0, weight = m.weight, reach = (runs ? 62 : 36) * b.amount;
    for (const Side side : BothSides) {
        const float turn = m.cycle + (side == Side::Left ? 0.f : 0.5f), out = outward(side);
        const float lifted = std::max(0.f, wave(turn));
        FigureFoot& foot = p.foot(side);
        // Seen from the side the feet pass each other, seen from the front they only lift.
        foot.x += sideways ? (way * -reach * swing(turn) - out * 26) * weight : -out * 6 * weight;
        foot.y += (runs ? 56 : 32) * lifted * b.amount * weight;
        foot.turn += (sideways ? -way * out : 1) * (runs ? 44 : 22) * wave(turn + 0.1f) * weight;
        // Each arm swings against its leg; bent arms pump up before the body and down behind it.
        const float forward = swing(turn) * std::min(b.amount, 1.2f), x = way * forward;
        if (runs)
            pose(p, hands, side, handAt(146 + 34 * out * x, -96 + 64 * forward, 24 + 40 * out * x), Fist, weight);
        else
            pose(p, hands, side, {28 + (sideways ? out * x : std::abs(forward)) * 32, 0.98f}, Fist, weight);
    }
    p.y += (runs ? 30 : 0) * hill(m.cycle * 2 + 0.25f) * weight;
    p.hipY -= (runs ? 8 : 12) * (0.5f + 0.5f * swing(m.cycle * 2)) * weight;
    p.stretch += (runs ? 0.04f : 0.015f) * (hill(m.cycle * 2 + 0.25f) - 0.5f) * weight;
    p.hipX += sideways ? 0 : 9 * wave(m.cycle) * weight;
    p.tilt += (runs ? 4 : 5) * wave(m.cycle) * weight;
    p.facing += way * 0.9f * weight;
    p.lookX += way * 0.85f * weight;
    p.gazeX += way * 0.4f * weight;
    p.lean -= way * (runs ? 21 : 6) * weight;
    p.hair -= way * (runs ? 16 : 6) * weight;
    p.tail += way * (runs ? 40 : 8) * weight;
    p.earDroop += runs ? 14 * weight : 0;
}
void walk(Pose& p, Hands& h, const Beat& b, const Moment& m) { stride(p, h, b, m, false); }
void run(Pose& p, Hands& h, const Beat& b, const Moment& m) { stride(p, h, b, m, true); }

void crouch(Pose& p, Hands&, const Beat& b, const Moment& m) {
    p.hipY -= 36 * b.amount * m.weight;
    p.stretch -= 0.05f * b.amount * m.weight;
    p.headY -= 6 * b.amount * m.weight;
}

void lean(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float repeated = b.times > 1 ? wave(m.cycle) : 1;
    p.lean -= b.way() * 13 * b.amount * m.weight * repeated;
    p.hipX -= b.way() * 8 * b.amount * m.weight * repeated;
}

void turn(Pose& p, Hands&, const Beat& b, const Moment& m) { // shows its side
    p.facing += b.way() * b.amount * m.weight;
    p.lookX += b.way() * 0.7f * b.amount * m.weight;
}

void somersault(Pose& p, Hands&, const Beat& b, const Moment& m) { // rolls over once to its side, in the air
    const float t = m.share, over = smooth(0.2f, 0.8f, t);
    leap(p, t, 1.1f * b.amount, 1);
    p.turn -= b.way() * 360 * over;
}

void sit(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float w = std::clamp(m.weight, 0.f, 1.05f) * b.amount;
    p.hipY -= 66 * w;
    p.sitting = std::max(p.sitting, w);
    for (const Side side : BothSides) {
        p.foot(side).x += outward(side) * 34 * w;
        p.foot(side).turn += 16 * w;
    }
}

void ride(Pose& p, Hands&, const Beat& b, const Moment& m) { // on a swing: to and fro around a point far above
    const float to = wave(m.cycle) * b.amount * m.weight;
    p.turn += 9 * to;
    p.x += 78 * to;
    p.y += 11 * to * to;
    p.tilt -= 4 * to;
    p.foot(Side::Left).x += 16 * swing(m.cycle - 0.15f) * m.weight;
    p.foot(Side::Right).x += 16 * swing(m.cycle - 0.1f) * m.weight;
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

void shiver(Pose& p, Hands&, const Beat& b, const Moment& m) {
    p.x += 3.5f * wave(m.cycle) * b.amount * m.weight;
    p.tilt += 1.5f * wave(m.cycle + 0.3f) * b.amount * m.weight;
}

// --- Things -------------------------------------------------------------------------------------------------------

// Pops into the hand and out again.
void hold(Hands& hands, FigureProp prop, float weight) {
    if (weight < 0.02f) return;
    prop.size *= weight;
    hands.add(prop);
}

void thing(Pose&, Hands& hands, const Beat& b, const Moment& m) { hold(hands, b.prop, m.weight); }

void spinning(Pose&, Hands& hands, const Beat& b, const Moment& m) { // whirls like a propeller
    FigureProp prop = b.prop;
    prop.narrow = 0.25f + 0.75f * std::abs(swing(m.cycle / 2));
    hold(hands, prop, m.weight);
}

void toss(Pose&, Hands& hands, const Beat& b, const Moment& m) { // flies up and falls back, turning
    FigureProp prop = b.prop;
    const float t = part(m.cycle);
    prop.y += 4 * t * (1 - t) * 130 * b.amount;
    prop.turn += 200 * m.cycle;
    hold(hands, prop, m.weight);
}

void appear(Pose& p, Hands&, const Beat&, const Moment& m) { // grows out of nothing
    const float t = m.share;
    p.size *= t < 0.7f ? smooth(t / 0.7f) * 1.12f : 1 + 0.12f * (1 - smooth((t - 0.7f) / 0.3f));
    p.stretch += 0.14f * wave(t) * (1 - t);
}

constexpr auto Both = FigureMotionKind::Sides::Both, Left = FigureMotionKind::Sides::Left,
               None = FigureMotionKind::Sides::None;
constexpr FigureMotionKind Kinds[] = {
    {"arms", arms, 0, Both, armPose},
    {"arm", arms, 0, Left, armPose},
    {"clap", clap, 3.4f, Both},
    {"wave", waveHand, 1.9f, Left},
    {"point", point, 1.5f, Left},
    {"wag", wag, 2.4f, Left},
    {"refuse", refuse, 1.2f, Both},
    {"roll", roll, 2, Both},
    {"pump", pump, 1.6f, Left},
    {"flap", flap, 2, Both},
    {"alternate", alternate, 1, Both},
    {"face", face, 0, Left, faceNamed},
    {"blink", blink, 1, Both},
    {"brows", brows, 0, Both},
    {"talk", talk, 4.2f, Both},
    {"laugh", laugh, 5, Both},
    {"nod", nod, 1.8f, Both},
    {"shake", shake, 1.7f, Both},
    {"tilt", tilt, 0, Left},
    {"look", look, 0, None},
    {"gaze", gaze, 0, None},
    {"jump", jump, 1, Both},
    {"hop", hop, 2.2f, Both},
    {"bounce", bounce, 2, Both},
    {"sway", sway, 0.8f, Both},
    {"hips", hips, 1.6f, Both},
    {"step", step, 1, Both},
    {"kick", kick, 0.9f, Both},
    {"stamp", stamp, 1.6f, Both},
    {"walk", walk, 1.5f, None},
    {"run", run, 2.6f, None},
    {"crouch", crouch, 0, Both},
    {"lean", lean, 0, Left},
    {"turn", turn, 0, Left},
    {"somersault", somersault, 0, Left},
    {"sit", sit, 0, Both},
    {"ride", ride, 0.5f, Both},
    {"fly", fly, 1.1f, Both},
    {"shiver", shiver, 11, Both},
    {"appear", appear, 0, Both, nullptr, true},
    {"prop", thing, 0, Both, thingNamed},
    {"whirl", spinning, 7, Both, thingNamed},
    {"toss", toss, 1.4f, Both, thingNamed},
};

} // namespace

int thingNamed(std::string_view name, const FigureLook& figure) { return figure.part(name); }

const FigureMotionKind* motionNamed(std::string_view name) { return named(Kinds, name); }

} // namespace stage
