// What the body does on the spot: jumping, dancing, turning.
#include "stage/figure/motions/Motion.h"

namespace stage::motions {
namespace {

// A jump from the ground back to the ground: crouch, flight, landing. Gives the height, 0 to 1, and bends the body.
float leap(Pose& p, float t, float amount, float weight) {
    // Crouch and landing are half sine waves that begin and end at 0, and so does the flight, so
    // the three phases join without a jerk.
    constexpr float Off = 0.24f, Land = 0.78f;
    float height = 0, squash = 0;
    if (t < Off)
        squash = std::sin(t / Off * 3.14159265f);
    else if (t < Land) {
        // The share of the flight gives a parabola: t = 0.51 is its middle, where the height is 1.
        const float flight = (t - Off) / (Land - Off);
        height = 4 * flight * (1 - flight);
        // 1 - height is full at takeoff and touchdown, so the stretch would jump in at once. This
        // fades it in over the first fifth of the flight and out over the last 0.15.
        const float grown = smooth(0, 0.2f, flight) * smooth(1, 0.85f, flight); // not from one frame to the next
        p.stretch += 0.16f * amount * weight * (1 - height) * grown * mix(1.f, 0.6f, flight);
    } else
        squash = std::sin((t - Land) / (1 - Land) * 3.14159265f) * (1 - 0.4f * (t - Land) / (1 - Land));
    // Big jumps go higher but hardly crouch deeper: amount 2 lowers the hips by 43, not 72, while
    // the height below takes the full amount.
    p.hipY -= 36 * squash * std::min(1.2f, amount) * weight;
    p.stretch -= 0.1f * squash * amount * weight;
    p.headY -= 9 * squash * weight;
    p.y += 118 * height * amount * weight;
    // The feet trail downward and spread in the air. All of it follows the height, so they are
    // back in place at touchdown.
    for (const Side side : BothSides) {
        p.foot(side).y -= 10 * height * weight;
        p.foot(side).turn -= 24 * height * weight;
        p.foot(side).x += outward(side) * 16 * height * weight;
    }
    return height;
}

void jump(Pose& p, Hands& hands, const Beat& b, const Moment& m) {
    // A completed cycle counts as the end of the landing, not as the start of another crouch.
    // Cycle 0 itself is still the start.
    const float t = part(m.cycle) == 0 && m.cycle > 0 ? 1 : part(m.cycle);
    const float height = leap(p, t, b.amount, m.weight);
    // The arms swing back with the crouch and up with the flight.
    const float up = smooth(0.14f, 0.36f, t) * (1 - smooth(0.62f, 0.9f, t));
    // With b.up the weight is 0, so pose() changes neither arms nor hands and an earlier arm
    // motion shows through the jump.
    for (const Side side : BothSides)
        pose(p, hands, side, {mix(22.f, 130.f, up), mix(0.9f, 1.45f, up), 1, 0, 0, 12 * up, 0, FigureArm::BehindHead},
             up > 0.4f ? Open : Fist, m.weight * (b.up ? 0.f : 1.f));
    p.lookY += 0.4f * height * m.weight;
}

void hop(Pose& p, Hands&, const Beat& b, const Moment& m) {
    // In the air from 0.12 to 0.88 of the cycle, on the ground for the rest.
    const float t = part(m.cycle),
                height = std::max(0.f, std::sin((t - 0.12f) / 0.76f * 3.14159265f)) * float(t > 0.12f && t < 0.88f);
    // Squared below, so that the squash gathers around the contact: at half height just a quarter
    // of it is left.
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
    // Amount and weight are already in here, so the lines that use it must not apply them again.
    // The tilt has its own wave because the head follows 0.08 of a cycle late.
    const float side = wave(m.cycle) * b.amount * m.weight;
    p.hipX += 20 * side;
    p.lean += 5 * side;
    p.tilt -= 7 * wave(m.cycle - 0.08f) * b.amount * m.weight;
    p.hipY -= 5 * std::abs(side);
}

void hips(Pose& p, Hands&, const Beat& b, const Moment& m) { // the hips go from side to side, the head stays
    // Hips and lean go one way and the tilt the other, which keeps the head in place. Changing one
    // of these factors means balancing the others.
    const float side = wave(m.cycle) * b.amount * m.weight;
    p.hipX += 50 * side;
    p.lean += 18 * side;
    p.hipY -= 12 * std::abs(side);
    p.tilt -= 13 * side;
    p.facing += 0.3f * side;
    p.tail += 16 * wave(m.cycle - 0.2f) * m.weight;
}

void step(Pose& p, Hands&, const Beat& b, const Moment& m) { // a step to the left, a step to the right
    // Unlike in sway() and hips(), the weight is kept apart in `moving`, and each line has to
    // apply it.
    const float side = wave(m.cycle) * b.amount, moving = m.weight;
    p.hipX += 36 * side * moving;
    p.lean -= 4 * side * moving;
    p.tilt -= 9 * side * moving;
    for (const Side s : BothSides) {
        // A swing a quarter cycle late equals wave(), so the lift peaks when the body is furthest
        // out. The sign picks the foot the body has moved away from, and the other stays down.
        const float lifted = std::max(0.f, -outward(s) * swing(m.cycle - 0.25f));
        p.foot(s).y += 34 * lifted * b.amount * moving;
        p.foot(s).x += (20 * side + outward(s) * 10) * moving;
        p.foot(s).turn += 12 * lifted * moving;
    }
    // The half cycle of offset makes the hips lowest when the body passes the middle, and gives no
    // dip at the far ends.
    p.hipY -= 10 * hill(m.cycle * 2 + 0.5f) * b.amount * moving;
}

void kick(Pose& p, Hands&, const Beat& b, const Moment& m) { // one leg after the other to its side
    const float turn = wave(m.cycle);
    for (const Side side : BothSides) {
        if (!b.does(side)) continue;
        // The sign of the wave gives each leg its own half of the cycle. If the beat names one
        // side, the other half is a pause.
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
        // The power makes the foot leave the ground quickly and stay up longer: 0.5 becomes 0.62.
        // The maximum has to come first, as a negative number to a broken power is not a number.
        const float up = std::pow(std::max(0.f, outward(side) * wave(m.cycle)), 0.7f) * b.amount * m.weight;
        p.foot(side).y += 42 * up;
        p.foot(side).x += outward(side) * 12 * up;
        p.hipX -= outward(side) * 16 * up;
        p.lean += outward(side) * 7 * up;
    }
}

void crouch(Pose& p, Hands&, const Beat& b, const Moment& m) {
    p.hipY -= 36 * b.amount * m.weight;
    p.stretch -= 0.05f * b.amount * m.weight;
    p.headY -= 6 * b.amount * m.weight;
}

void lean(Pose& p, Hands&, const Beat& b, const Moment& m) {
    // A single lean is held at its full size for as long as the weight lasts. Repeated ones swing
    // to both sides, beginning upright.
    const float repeated = b.times > 1 ? wave(m.cycle) : 1;
    p.lean -= b.way() * 13 * b.amount * m.weight * repeated;
    p.hipX -= b.way() * 8 * b.amount * m.weight * repeated;
}

void turn(Pose& p, Hands&, const Beat& b, const Moment& m) { // shows its side
    // Added to what is there, where turnTo() blends towards a target, so a turn on top of another
    // facing sums up.
    p.facing += b.way() * b.amount * m.weight;
    p.lookX += b.way() * 0.7f * b.amount * m.weight;
}

void somersault(Pose& p, Hands&, const Beat& b, const Moment& m) { // rolls over once to its side, in the air
    // Runs on the share of the beat and gives leap() the full weight, so fading cannot stop the
    // roll halfway. A whole 360 ends upright, and the amount changes the height, not the rotation.
    const float t = m.share, over = smooth(0.2f, 0.8f, t);
    leap(p, t, 1.1f * b.amount, 1);
    p.turn -= b.way() * 360 * over;
}

void shiver(Pose& p, Hands&, const Beat& b, const Moment& m) {
    p.x += 3.5f * wave(m.cycle) * b.amount * m.weight;
    p.tilt += 1.5f * wave(m.cycle + 0.3f) * b.amount * m.weight;
}

void appear(Pose& p, Hands&, const Beat&, const Moment& m) { // grows out of nothing
    const float t = m.share;
    // Grows to 1.12 by 0.7 of the beat, then settles to 1. Both branches give 1.12 where they
    // meet. It multiplies, so a size set earlier is kept in proportion.
    p.size *= t < 0.7f ? smooth(t / 0.7f) * 1.12f : 1 + 0.12f * (1 - smooth((t - 0.7f) / 0.3f));
    p.stretch += 0.14f * wave(t) * (1 - t);
}

const FigureMotions motions{
    {"jump", jump, 1, Both},
    {"hop", hop, 2.2f, Both},
    {"bounce", bounce, 2, Both, Rhythm},
    {"sway", sway, 0.8f, Both, Rhythm},
    {"hips", hips, 1.6f, Both, Rhythm},
    {"step", step, 1, Both, Rhythm},
    {"kick", kick, 0.9f, Both, Rhythm},
    {"stamp", stamp, 1.6f, Both, Rhythm},
    {"crouch", crouch, 0, Both},
    {"lean", lean, 0, Left},
    {"turn", turn, 0, Left},
    {"somersault", somersault, 0, Left},
    {"shiver", shiver, 11, Both},
    {"appear", appear, 0, Both, HidesBefore},
};

} // namespace
} // namespace stage::motions
