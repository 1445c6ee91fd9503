// Faces, and what the head does.
#include <cstring>

#include "stage/figure/motions/Motion.h"

namespace stage::motions {
namespace {

// A full set of targets, so a new face replaces all these features of the one before. Eye size,
// pupil and mouth width are factors around 1, as in "calm".
struct Face {
    const char* name;
    float lid, lower, brow, frown, eyeSize, pupil, smileEyes, open, wide, round, smile, teeth;
};
// face() treats two things specially: a lid of exactly 1 gets its own timing, so 0.99 would close
// differently, and the name "wink" is compared as text, so renaming that row would lose the closed
// eye.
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
    {"no", 0, 0.05f, 0.8f, -0.7f, 1.06f, 1, 0, 0.3f, 0.85f, 0.8f, 0.3f, 0},
    {"stern", 0.2f, 0.05f, -0.2f, 0.9f, 1, 0.95f, 0, 0.02f, 0.75f, 0, -0.2f, 0},
    {"thinking", 0.1f, 0, 0.6f, 0.2f, 1.04f, 0.95f, 0, 0.05f, 0.6f, 0.5f, -0.4f, 0},
    {"sly", 0.36f, 0.22f, 0.1f, 0.4f, 1, 1, 1, 0.03f, 1.15f, 0, 1.2f, 0},
    {"effort", 0.2f, 0.3f, 0.15f, 0.3f, 1, 0.95f, 0, 0.34f, 1.05f, 0, 0.6f, 1},
    {"dizzy", 0.35f, 0.1f, 0.5f, -0.7f, 1, 0.8f, 0, 0.3f, 0.8f, 0.3f, 0.1f, 0},
    {"puff", 0.2f, 0.2f, 0.3f, 0, 1, 1, 1, 0.16f, 0.6f, 1, 0.2f, 0},
    {"sleepy", 0.6f, 0, 0.75f, -1, 1, 1, 0, 0.05f, 0.8f, 0, 0.9f, 0},
    {"asleep", 1, 0, 0.1f, -0.3f, 1, 1, 0, 0.08f, 0.6f, 0.4f, 0.5f, 0},
    {"scared", 0, 0, 0.9f, -1, 1.16f, 0.72f, 0, 0.5f, 0.9f, 0.2f, -0.6f, 0.8f},
    {"wink", 0, 0.2f, 0.4f, 0, 1, 1, 1, 0.5f, 1.15f, 0, 1.1f, 0},
};

void face(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const Face& f = Faces[b.pick];
    // Lids, pupils and the opening, shape and smile of the mouth use this clamped weight and
    // cannot overshoot. Brows, frown, eye size and mouth width take the raw weight and may swing
    // past their targets.
    const float weight = plain(m.weight);
    for (const Side side : BothSides) {
        FigureEye& eye = p.eye(side);
        // Full closing is squeezed into the weights from 0.35 to 0.65.
        take(eye.lid, f.lid, f.lid == 1 ? smooth(0.35f, 0.65f, weight) : weight); // half shut eyes look cross
        take(eye.lower, f.lower, weight);
        take(eye.brow, f.brow, m.weight);
        take(eye.frown, f.frown, m.weight);
    }
    take(p.eyeSize, f.eyeSize, m.weight);
    take(p.pupil, f.pupil, weight);
    take(p.smileEyes, f.smileEyes, f.lid == 1 ? smooth(0, 0.35f, weight) : weight); // before the lids fall
    take(p.mouthOpen, f.open, weight);
    take(p.mouthWide, f.wide, m.weight);
    take(p.mouthRound, f.round, weight);
    take(p.smile, f.smile, weight);
    take(p.teeth, f.teeth, weight);
    // Must follow the loop, which has just opened both lids to the 0 of the row. The left eye
    // winks unless the beat says right.
    if (std::strcmp(f.name, "wink") == 0)
        take(p.eye(b.right ? Side::Right : Side::Left).lid, 1, smooth(0.35f, 0.65f, weight));
}

void blink(Pose& p, Hands&, const Beat& b, const Moment& m) {
    // Four times the sine, cut off at 1, shuts the eyes quickly: they are closed from about 0.08
    // to 0.92 of the cycle. The maximum below keeps a blink from opening lids that an earlier
    // motion has lowered further.
    const float shut = std::min(1.f, 4 * std::max(0.f, std::sin(part(m.cycle) * 3.14159265f))) * b.amount;
    for (const Side side : BothSides) p.eye(side).lid = std::max(p.eye(side).lid, shut);
}

void brows(Pose& p, Hands&, const Beat& b, const Moment& m) {
    // Raised once and held, or up and down with each cycle if the beat repeats.
    for (const Side side : BothSides)
        if (b.does(side)) p.eye(side).brow += b.amount * m.weight * (b.times > 1 ? hill(m.cycle) : 1.f);
}

// Syllables, when nothing sounds that the mouth could follow.
void talk(Pose& p, Hands&, const Beat& b, const Moment& m) {
    // The vowel runs at about a third of the syllable rate, so neighbouring syllables differ in
    // opening and roundness.
    const float syllable = hill(m.cycle), vowel = wave(m.cycle * 0.37f + 0.2f);
    // Fades out as hasSpoken goes to 1, which leaves mouth and head to the sound.
    const float weight = plain(m.weight) * (1 - p.hasSpoken);
    take(p.mouthOpen, 0.08f + 0.62f * syllable * (0.7f + 0.3f * vowel) * b.amount, weight);
    take(p.mouthRound, std::max(0.f, vowel) * 0.6f, weight);
    take(p.mouthWide, 0.95f, weight);
    p.headY += 2 * syllable * weight;
    p.tilt += 2 * wave(m.cycle / 4) * weight;
}

void nod(Pose& p, Hands&, const Beat& b, const Moment& m) {
    const float down = hill(m.cycle) * b.amount * m.weight;
    // The head looks up a little before it drops: 0.25 at the top of the nod and -1 at the bottom,
    // for amount and weight 1.
    p.lookY += 0.25f * b.amount * m.weight - 1.25f * down;
    p.headY -= 20 * down;
    p.hipY -= 5 * down;
    p.hair += 8 * down;
}

void shake(Pose& p, Hands&, const Beat& b, const Moment& m) {
    // Stays at each side for a moment, so that the turn is seen.
    const float turn = std::clamp(1.35f * wave(m.cycle), -1.f, 1.f) * b.amount * m.weight;
    p.lookX += 1.2f * turn;
    // The eyes go half as far the opposite way, so they stay near the viewer while the head turns.
    p.gazeX -= 0.6f * turn;
    p.tilt -= 5 * turn;
    p.headX += 10 * turn;
    p.facing += 0.15f * turn;
}

void tilt(Pose& p, Hands&, const Beat& b, const Moment& m) {
    // Held to one side for a single beat, swinging to both when repeated.
    const float repeated = b.times > 1 ? wave(m.cycle) : 1;
    p.tilt -= b.way() * 13 * b.amount * m.weight * repeated;
    p.headX += b.way() * 5 * b.amount * m.weight * repeated;
}

void look(Pose& p, Hands&, const Beat& b, const Moment& m) {
    // Left and up are positive. Opposite directions cancel, and with none given both are 0 and
    // nothing moves.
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
    // Looking up to a side tilts the head by 5, looking level or down to it by 3 the other way.
    // Straight up or down gives no tilt.
    p.tilt += (y > 0 ? x * 5 : -x * 3) * b.amount * m.weight;
}

void gaze(Pose& p, Hands&, const Beat& b, const Moment& m) {
    p.gazeX += ((b.left ? 1.f : 0.f) - (b.right ? 1.f : 0.f)) * b.amount * m.weight;
    p.gazeY += ((b.up ? 1.f : 0.f) - (b.down ? 1.f : 0.f)) * b.amount * m.weight;
}

void laugh(Pose& p, Hands&, const Beat& b, const Moment& m) {
    // Each cycle is one shake. It lifts head and shoulders and opens the mouth from 0.85 to 1.2,
    // and the hips sink between shakes.
    const float shaking = hill(m.cycle) * b.amount, weight = plain(m.weight);
    for (const Side side : BothSides) {
        // The same timing as a face with closed lids: the eyes smile by weight 0.35, then the lids
        // fall.
        take(p.eye(side).lid, 1, smooth(0.35f, 0.65f, weight));
        take(p.eye(side).lower, 0.4f, weight);
        p.eye(side).brow += 0.5f * weight;
        p.arm(side).shrug += 14 * shaking * weight;
    }
    take(p.smileEyes, 1, smooth(0, 0.35f, weight));
    take(p.mouthOpen, 0.85f + 0.35f * shaking, weight);
    take(p.mouthWide, 1.4f, weight);
    take(p.mouthRound, 0, weight);
    take(p.smile, 1.1f, weight);
    p.bow -= 3 * weight;
    p.lookY += 0.35f * weight;
    p.headY += 13 * shaking * weight;
    p.hipY -= 7 * (1 - shaking) * weight;
    p.stretch += 0.04f * (shaking - 0.5f) * weight;
    // One sway to both sides takes six shakes.
    p.tilt += 8 * wave(m.cycle / 6) * weight;
}

const FigureMotions motions{
    {"face", face, 0, Left, Plain, oneOf<Faces>},
    {"blink", blink, 1, Both},
    {"brows", brows, 0, Both},
    {"talk", talk, 4.2f, Both},
    {"laugh", laugh, 5, Both},
    {"nod", nod, 1.8f, Both},
    {"shake", shake, 1.7f, Both},
    {"tilt", tilt, 0, Left},
    {"look", look, 0, None},
    {"gaze", gaze, 0, None},
};

} // namespace
} // namespace stage::motions
