#include "stage/figure/FigureStance.h"

#include "stage/figure/FigureCurves.h"

namespace stage {

namespace {

constexpr float HipHeight = 110;
constexpr Vec2 Middle = {0, 250}; // what the whole figure turns about
constexpr float HandSize = 1.26f; // large hands read well on a small figure
constexpr Vec2 Hip = {44, 6}, Ankle = {50, 34};

FigureStance::Arm reach(const FigurePose& pose, Side side, const Affine& chest, const FigureProportions& proportions) {
    const FigureArm& arm = pose.arms[std::size_t(side)];
    const float out = outward(side), length = FigureStance::ArmLength * proportions.arms;
    const Vec2 shoulder = chest({out * FigureStance::Shoulder.x * proportions.body - pose.facing * 8,
                                 FigureStance::Shoulder.y + arm.shrug + pose.breath * 2});
    const Vec2 direction = heading(out * arm.raise + pose.lean + pose.bow);
    const Vec2 wrist = shoulder + direction * (length * arm.reach);
    // The elbow lies below the straight line once the arm is up, outside of it while it hangs.
    const float bend = arm.elbow * (1 - 2 * smooth(25, 85, arm.raise));
    const float more = std::max(0.f, arm.elbow - 1.2f); // bends an arm that is stretched
    const float slack = (std::sqrt(std::max(0.f, 1 - arm.reach * arm.reach)) + more) * length;
    const Vec2 aside = Vec2{-direction.y, direction.x} * (out * bend), below = {out * 0.5f, -0.87f};
    const Vec2 elbow = (shoulder + wrist) / 2 + mix(aside, below, arm.drop) * (slack * 0.92f);

    const float forearm = headingOf(unit(wrist - mix(elbow, shoulder, 0.15f)));
    const float upright = std::remainder(out * arm.wrist + 180 - forearm, 360.f); // level hands count from there
    const float turn = forearm + mix(out * arm.wrist, upright, arm.level);
    return {arc<9>(shoulder, elbow, wrist), Affine::placed(wrist, turn, Vec2{-out, 1} * HandSize),
            wrist.y > shoulder.y};
}

FigureStance::Leg stand(const FigurePose& pose, Side side, const Affine& pelvis, const FigureProportions& proportions) {
    const FigureFoot& foot = pose.feet[std::size_t(side)];
    const float out = outward(side);
    const Vec2 hip = pelvis({out * Hip.x * proportions.body, Hip.y});
    const Vec2 ankle = {out * Ankle.x + foot.x, Ankle.y + foot.y}, way = ankle - hip;
    const float straight = length(Vec2{Ankle.x - Hip.x, HipHeight * proportions.legs + Hip.y - Ankle.y});
    const float bend = std::sqrt(std::max(0.f, straight * straight - way.x * way.x - way.y * way.y));
    const Vec2 knee = (hip + ankle) / 2 + Vec2{out * bend * 0.7f, bend * 0.25f};
    return {arc<6>(hip, knee, ankle), Affine::placed(ankle, out * foot.turn, {-out, 1})};
}

} // namespace

FigureStance::FigureStance(const FigurePose& pose, const FigureProportions& proportions) {
    // Squash and stretch keep the volume.
    const float tall = 1 + pose.stretch, wide = pose.size / std::sqrt(std::max(0.3f, tall));
    whole = Affine::placed({pose.x, pose.y}) * Affine::placed(Middle, pose.turn) * Affine::placed(-Middle) *
            Affine::placed({}, 0, {wide, tall * pose.size});

    hips = {pose.hipX, HipHeight * proportions.legs + pose.hipY};
    pelvis = Affine::placed(hips, pose.lean * 0.3f);
    neck = hips - heading(pose.lean + pose.bow) * (BodyLength * (1 + 0.012f * pose.breath));
    chest = Affine::placed(neck, pose.lean + pose.bow * 1.5f);
    skull = chest * Affine::placed({pose.headX + pose.facing * 10, 6 + pose.headY}, pose.tilt - pose.lean * 0.4f,
                                   {proportions.head, proportions.head});
    mouth = skull * Affine::placed({pose.lookX * 22, 46 + pose.lookY * 16});
    for (const Side side : BothSides) {
        arms[std::size_t(side)] = reach(pose, side, chest, proportions);
        legs[std::size_t(side)] = stand(pose, side, pelvis, proportions);
    }
}

std::optional<Vec2> FigureStance::point(std::string_view name) const {
    const Vec2 left = arms[0].middle(), right = arms[1].middle();
    const Vec2 leftFoot = legs[0].foot({0, -Ankle.y}), rightFoot = legs[1].foot({0, -Ankle.y});
    const std::pair<std::string_view, Vec2> points[] = {
        {"head", skull({0, 128})},
        {"crown", skull({0, 270})},
        {"mouth", mouth({})},
        {"neck", neck},
        {"belly", mix(hips, neck, 0.3f)},
        {"seat", pelvis({0, -38})},
        {"feet", (leftFoot + rightFoot) / 2},
        {"leftFoot", leftFoot},
        {"rightFoot", rightFoot},
        {"hands", (left + right) / 2},
        {"leftHand", left},
        {"rightHand", right},
    };
    for (const auto& [known, at] : points)
        if (known == name) return at;
    return std::nullopt;
}

Affine FigureStance::frameOf(const FigureProp& thing) const {
    const auto frame = [&]() -> Affine {
        using enum FigureProp::Place;
        switch (thing.place) {
        case LeftHand:
            return Affine::placed(arms[0].middle());
        case RightHand:
            return Affine::placed(arms[1].middle());
        case BothHands:
            return Affine::placed((arms[0].middle() + arms[1].middle()) / 2);
        case Head:
            return skull;
        case Mouth:
            return mouth;
        case Neck:
            return chest;
        case Feet:
        case Ground:
            break;
        }
        return {};
    };
    return frame() * Affine::placed({thing.x, thing.y}, thing.turn, {thing.size * thing.narrow, thing.size});
}

} // namespace stage
