// What motions are written with. A motion gets the pose as the lines above it left it, and takes it to where it wants
// it by its weight. Whatever repeats does so in whole cycles, so that loops join.
#pragma once

#include "stage/figure/FigureCurves.h"
#include "stage/figure/FigureMotions.h"
#include "stage/figure/FigureStance.h"

namespace stage::motions {

using Pose = FigurePose;
using Hands = FigureHands;
using Beat = FigureBeat;
using Moment = FigureMoment;
using enum HandShape;
using enum FigureMotionKind::Sides;
using enum FigureMotionKind::Trait;

inline float wave(float cycle) { return std::sin(cycle * 6.2831853f); }
inline float swing(float cycle) { return std::cos(cycle * 6.2831853f); }
// Up and down once a cycle, sharp at the foot.
inline float hill(float cycle) { return std::abs(std::sin(cycle * 3.14159265f)); }
inline float part(float x) { return x - std::floor(x); }
inline void take(float& number, float target, float weight) { number += (target - number) * weight; }
// Without the swing before and beyond.
inline float plain(float weight) { return std::clamp(weight, 0.f, 1.f); }
// Half a cycle for the right side, so that two limbs take turns.
inline float inTurn(Side side) { return side == Side::Left ? 0.f : 0.5f; }

// The arm whose wrist is so far outward from the middle of the body and so far above the neck. The hand keeps its own
// direction: 0 is up, 90 inward.
FigureArm handAt(float x, float y, float wrist, float shrug);
// The arm of a figure that is turned to one side (`way`), so many degrees forward from hanging, its elbow behind.
FigureArm swung(Side side, float way, float forward, float reach);
// The arm whose hand stays at a place of the node, whatever the body does.
FigureArm holding(Side side, Vec2 at);
void pose(Pose& p, Hands& hands, Side side, const FigureArm& arm, HandShape hand, float weight);
// Turns body and head to one side, into the three-quarter view.
void turnTo(Pose& p, float way, float weight);
// Pops up and goes again with the weight.
void show(Hands& hands, FigureProp prop, float weight);

} // namespace stage::motions
