// Props: what a figure holds, wears and throws.
#include "stage/figure/motions/Motion.h"

namespace stage::motions {
namespace {

void thing(Pose&, Hands& hands, const Beat& b, const Moment& m) {
    const FigureProp& prop = b.prop;
    // The prop shows at any weight, but a hand closes only round a held one, and only from a
    // weight of 0.3 on, so a prop that has barely appeared leaves the fingers as they were.
    show(hands, prop, m.weight);
    if (prop.layer != FigureProp::Layer::Held || m.weight < 0.3f) return;
    if (prop.place == FigureProp::Place::LeftHand) hands.grips[std::size_t(Side::Left)] = true;
    if (prop.place == FigureProp::Place::RightHand) hands.grips[std::size_t(Side::Right)] = true;
}

// Added as it stands: the weight of the moment is not used.
void scenery(Pose&, Hands& hands, const Beat& b, const Moment&) { hands.add(b.prop); }

void spinning(Pose&, Hands& hands, const Beat& b, const Moment& m) { // whirls like a propeller
    FigureProp prop = b.prop;
    // Runs between 0.25 and 1, so the blades never shrink to nothing when seen edge on.
    prop.narrow = 0.25f + 0.75f * std::abs(swing(m.cycle / 2));
    show(hands, prop, m.weight);
}

void toss(Pose&, Hands& hands, const Beat& b, const Moment& m) { // flies up and falls back, turning
    FigureProp prop = b.prop;
    const float t = part(m.cycle);
    // A parabola: nothing at t = 0 and t = 1, and the full 130 at t = 0.5 for an amount of 1; at t
    // = 0.25 it gives 97.5.
    prop.y += 4 * t * (1 - t) * 130 * b.amount;
    // Follows the running cycle and not t: 200 degrees are no full turn, so starting again with
    // each throw would show as a jump.
    prop.turn += 200 * m.cycle;
    show(hands, prop, m.weight);
}

void drift(Pose&, Hands& hands, const Beat& b, const Moment& m) { // rises and fades: notes, sparks, dust
    FigureProp prop = b.prop;
    const float t = part(m.cycle);
    const Vec2 way = heading(180 - b.angle) * (90 * t * b.amount);
    prop.x += way.x;
    prop.y += way.y;
    prop.turn += 10 * wave(t);
    // Fades in over the first fifth and out over the last quarter, which hides the leap back to
    // the start.
    show(hands, prop, m.weight * smooth(0, 0.2f, t) * smooth(1, 0.75f, t));
}

const FigureMotions motions{
    {"prop", thing, 0, Both, Plain, thingNamed},     {"scenery", scenery, 0, Both, Scenery, thingNamed},
    {"whirl", spinning, 7, Both, Plain, thingNamed}, {"toss", toss, 1.4f, Both, Plain, thingNamed},
    {"drift", drift, 1.2f, Both, Plain, thingNamed},
};

} // namespace
} // namespace stage::motions
