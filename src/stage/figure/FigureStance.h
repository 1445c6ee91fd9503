// Where the joints of a figure are in a pose. All figures share one skeleton; their proportions differ.
#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "stage/figure/FigurePose.h"

namespace stage {

struct FigureProportions {
    float head = 1, body = 1, arms = 1, legs = 1; // the body's width, the lengths of arms and legs
};

struct FigureStance {
    // Drawn lengths of the limbs, from joint to joint.
    static constexpr float ArmLength = 134, LegLength = 70, BodyLength = 214;
    static constexpr Vec2 Shoulder = {72, -60}; // from the neck
    // The middle of a hand, from the wrist.
    static constexpr Vec2 HandMiddle = {0, -15};

    struct Arm {
        std::array<Vec2, 9> curve; // from the shoulder to the wrist
        Affine hand;
        bool isRaised = false;
        Vec2 middle() const { return hand(HandMiddle); }
    };
    struct Leg {
        std::array<Vec2, 6> curve;
        Affine foot;
    };

    FigureStance(const FigurePose& pose, const FigureProportions& proportions);

    // A named point of the body, within the whole: head, crown, mouth, neck, belly, seat, feet, leftFoot, rightFoot,
    // hands, leftHand, rightHand.
    std::optional<Vec2> point(std::string_view name) const;
    // Where a prop is painted: within the whole, unless it stands on the ground.
    Affine frameOf(const FigureProp& thing) const;

    Affine whole;    // squashed, stretched, turned and lifted
    Vec2 hips, neck; // within the whole, as all that follows
    Affine pelvis, chest, skull, mouth;
    std::array<Arm, 2> arms;
    std::array<Leg, 2> legs;
};

} // namespace stage
