// Where the joints of a figure are in a pose. All figures share one skeleton, upright or on four legs; their builds
// differ.
#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "stage/figure/FigurePose.h"

namespace stage {

struct FigureBuild {
    // Times Tovik's: the size of the head, the width of the body, the lengths of arms, legs and body.
    float head = 1, body = 1, arms = 1, legs = 1, trunk = 1;
    float thickness = 1;       // of limbs and hands, times what suits the body
    Vec2 shoulder = {72, -60}; // the left one from the neck, on a body of width 1
    float chin = 6;            // above the neck
    bool isOnFours = false;
    bool isAllHead = false; // its arms grow out of the head, and tilt with it

    float limbs() const { return mix(1.f, body, 0.55f) * thickness; } // their thickness
};

struct FigureStance {
    // From joint to joint, as motions count them.
    static constexpr float ArmLength = 134, BodyLength = 214, SpineLength = 170;
    // How high the bottom of a sitting figure is before anything lifts or lowers it, whatever its build.
    static constexpr float SeatHeight = 72;
    // The middle of a hand, from the wrist.
    static constexpr Vec2 HandMiddle = {0, -15};

    struct Arm {
        std::array<Vec2, 5> upper, fore; // from the shoulder to the elbow, and on to the wrist
        Affine hand;
        Vec2 middle() const { return hand(HandMiddle); }
        float handHeading() const;
    };
    struct Leg {
        std::array<Vec2, 6> curve;
        Affine foot;
    };

    FigureStance(const FigurePose& pose, const FigureBuild& build);

    // A named point of the body, within the whole: head, crown, mouth, neck, belly, seat, feet, leftFoot, rightFoot,
    // hands, leftHand, rightHand.
    std::optional<Vec2> point(std::string_view name) const;
    // Where a prop is painted, from the figure's feet. A line begins at `tip`.
    Affine frameOf(const FigureProp& thing, Vec2 tip) const;
    // 1 for the side that is turned away from the viewer in a three-quarter view, -1 for the near one, 0 from the
    // front.
    float farness(Side side) const { return profile * outward(side); }

    float profile;   // 0 seen from the front, 1 turned to its left, -1 to its right
    Affine whole;    // squashed, stretched, turned and lifted
    Vec2 hips, neck; // within the whole, as all that follows
    Affine pelvis, chest, skull, face;
    std::array<Arm, 2> arms;
    std::array<Leg, 2> legs;
    // On four legs only: the front end of the spine, and what stands for the arms.
    Vec2 withers;
    std::array<Leg, 2> forelegs;

private:
    void standUpright(const FigurePose& pose, const FigureBuild& build);
    void standOnFours(const FigurePose& pose, const FigureBuild& build);
    void carryHead(const FigurePose& pose, const FigureBuild& build);
    Leg foreleg(const FigurePose& pose, Side side, const FigureBuild& build) const;
    Leg hindLeg(const FigurePose& pose, Side side, const FigureBuild& build) const;
    Arm reach(const FigurePose& pose, Side side, const FigureBuild& build) const;
    Arm bent(const FigureArm& arm, Side side, Vec2 shoulder, Vec2 wrist, const FigureBuild& build) const;
    Leg stand(const FigurePose& pose, Side side, const FigureBuild& build) const;
};

} // namespace stage
