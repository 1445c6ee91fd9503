// How a figure stands at one moment: plain numbers, so that poses can be added.
// Lengths are in the units of the figures' drawings (a friend is about 680 high), angles in degrees.
// "Left" is the figure's own left, the viewer's right.
#pragma once

#include <array>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <span>

#include "stage/base/Geometry.h"

namespace stage {

enum class Side : std::uint8_t { Left, Right };
inline constexpr std::array<Side, 2> BothSides = {Side::Left, Side::Right};
constexpr float outward(Side side) { return side == Side::Left ? 1.f : -1.f; }

struct FigureArm {
    float raise = 18;    // 0 hangs down, 90 points outward, 180 up; below 0 it crosses the body
    float reach = 0.94f; // distance of the wrist from the shoulder, 1 is the stretched arm
    float elbow = 1;     // 1 bends outward and down, -1 the other way, 2 far out
    float wrist = 0;     // turn of the hand, outward
    float level = 0;     // 0: the hand follows the forearm, 1: it keeps its own direction
    float shrug = 0;
    float drop = 0; // 1: the elbow hangs below the hand and the shoulder, wherever the hand goes
};

struct FigureFoot {
    float x = 0, y = 0; // from its place at rest; 0 is on the ground
    float turn = 0;     // tip of the foot up
};

struct FigureEye {
    float lid = 0;   // 1 is shut
    float lower = 0; // the lower lid, up when the figure laughs
    float brow = 0;  // up
    float frown = 0; // 1 angry, -1 worried
};

struct FigurePose {
    // The whole figure
    float x = 0, y = 0; // y lifts it off the ground, feet and all
    float turn = 0;     // about the middle of the body
    float size = 1;
    float stretch = 0; // above 0 taller and thinner, below 0 squashed
    // Body
    float hipX = 0, hipY = 0;
    float lean = 0, bow = 0; // lean tilts the body as a whole, bow bends it
    float facing = 0;        // 1 is turned to the left as far as it goes
    float breath = 0;
    // Head
    float headX = 0, headY = 0, tilt = 0;
    float lookX = 0, lookY = 0; // where the face points, -1 to 1
    float gazeX = 0, gazeY = 0; // where the eyes look within the face, -1 to 1
    float eyeSize = 1, pupil = 1;
    float smileEyes = 0; // shut eyes bend up (1) or down (0)
    float mouthOpen = 0.32f, mouthWide = 1, mouthRound = 0, smile = 1, teeth = 0;
    float blush = 1;
    // What follows a little late
    float ears = 0, earDroop = 0, hair = 0, tail = 0, tailCurl = 0;
    float sitting = 0; // above a half the legs lie in front of the body
    float shadow = 1;

    std::array<FigureArm, 2> arms;
    std::array<FigureFoot, 2> feet;
    std::array<FigureEye, 2> eyes;

    FigureArm& arm(Side side) { return arms[std::size_t(side)]; }
    FigureFoot& foot(Side side) { return feet[std::size_t(side)]; }
    FigureEye& eye(Side side) { return eyes[std::size_t(side)]; }
};

// A pose with so much of another one on top.
inline FigurePose added(const FigurePose& pose, const FigurePose& other, float share) {
    using Numbers = std::array<float, sizeof(FigurePose) / sizeof(float)>;
    auto a = std::bit_cast<Numbers>(pose);
    const auto b = std::bit_cast<Numbers>(other);
    for (std::size_t i = 0; i < a.size(); ++i) a[i] += b[i] * share;
    return std::bit_cast<FigurePose>(a);
}

enum class HandShape : std::uint8_t { Fist, Open, Point, Thumb, Back };

// A thing that the figure holds, wears or stands on.
struct FigureProp {
    enum class Place : std::uint8_t { LeftHand, RightHand, BothHands, Head, Mouth, Feet, Ground, Neck };
    int part = -1;
    Place place = Place::RightHand;
    float x = 0, y = 0, turn = 0, size = 1; // upright, counted from the place
    float narrow = 1;                       // for what whirls
    bool behind = false;
};

// What changes at once and cannot be mixed.
struct FigureHands {
    std::array<HandShape, 2> shapes{};
    static constexpr int MostProps = 12;         // at one moment
    std::array<FigureProp, 2 * MostProps> props; // after a cut, those of two clips
    int propCount = 0;

    std::span<FigureProp> held() { return {props.data(), std::size_t(propCount)}; }
    std::span<const FigureProp> held() const { return {props.data(), std::size_t(propCount)}; }
    void add(const FigureProp& prop) {
        if (propCount < int(props.size())) props[std::size_t(propCount++)] = prop;
    }
};

// Left becomes right. Done twice, all is as it was.
void mirror(FigurePose& pose, FigureHands& hands);

} // namespace stage
