/*
 * Makes target arms and blends them into a pose. handAt(), swung() and holding() change nothing
 * and return a target, from a wrist position, an angle or a point of the node. pose() then moves
 * one arm towards such a target by weight, as turnTo() does for the body and head. Each blend
 * starts from what the pose already holds, so the order of motions matters.
 */
#include "stage/figure/motions/Motion.h"

namespace stage::motions {

FigureArm handAt(float x, float y, float wrist, float shrug) {
    const Vec2 way = Vec2{x, y} - FigureBuild().shoulder;
    const float raise = headingOf(way);
    // Shifts headings into -120 to 240, so a hand past the top gets 190 instead of -170 and the
    // arm does not blend the long way round.
    return {raise < -120 ? raise + 360 : raise, length(way) / FigureStance::ArmLength, 1, wrist, 1, shrug, 1};
}

FigureArm swung(Side side, float way, float forward, float reach) {
    return {.raise = outward(side) * way * forward, .reach = reach, .drop = 1};
}

FigureArm holding(Side side, Vec2 at) { return {.drop = 1, .toGround = {outward(side) * at.x, at.y, 1}}; }

void pose(Pose& p, Hands& hands, Side side, const FigureArm& to, HandShape hand, float weight) {
    FigureArm& arm = p.arm(side);
    for (const auto number :
         {&FigureArm::raise, &FigureArm::reach, &FigureArm::elbow, &FigureArm::wrist, &FigureArm::shrug})
        take(arm.*number, to.*number, weight);
    // Clamped, since these and the pins are shares or layers that must not overshoot.
    for (const auto number : {&FigureArm::level, &FigureArm::drop, &FigureArm::depth})
        take(arm.*number, to.*number, plain(weight));
    for (const auto pin : {&FigureArm::toHead, &FigureArm::toGround})
        for (const auto number : {&FigurePin::x, &FigurePin::y, &FigurePin::weight})
            take(arm.*pin.*number, to.*pin.*number, plain(weight));
    // Shapes cannot be blended, so the hand switches just before the middle.
    if (weight > 0.45f) hands.shapes[std::size_t(side)] = hand;
}

void turnTo(Pose& p, float way, float weight) {
    take(p.facing, way, weight);
    take(p.lookX, way * 0.8f, weight);
    take(p.gazeX, way * 0.4f, weight);
}

void show(Hands& hands, FigureProp prop, float weight) {
    if (weight < 0.02f) return;
    prop.size *= weight;
    hands.add(prop);
}

} // namespace stage::motions
