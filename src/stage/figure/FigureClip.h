// One clip of a figure: which motions when. docs/clips.md tells how clips are written.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "stage/figure/FigurePose.h"

namespace stage {

class FigureLook;
struct FigureBeat;

// Where a motion stands at one moment.
struct FigureMoment {
    float weight; // 0 to 1 and a little beyond: how far the motion has taken hold
    float cycle;  // counts its repetitions
    float share;  // 0 at its start, 1 at its end
};
using FigureMotion = void (*)(FigurePose&, FigureHands&, const FigureBeat&, const FigureMoment&);

// One line of a clip: a motion and how it is done.
struct FigureBeat {
    FigureMotion motion = nullptr;
    float from = 0, to = 0; // seconds
    float easeIn = 0.28f, easeOut = 0.34f;
    float times = 1, amount = 1;
    float angle = 0; // "at="
    float apart = 0; // of the hands
    float phase = 0; // cycles
    bool left = false, right = false, up = false, down = false, on = false;
    bool hidesBefore = false; // there is no figure before it begins
    bool isMirrored = false;
    bool isScenery = false;
    int pick = 0; // which face, which arm pose
    FigureProp prop;

    bool does(Side side) const { return side == Side::Left ? left : right; }
    // For motions to one side: 1 to the left, -1 to the right.
    float way() const { return right && !left ? -1.f : 1.f; }
};

// One number of the pose that goes its own way through the clip; it is added to what the motions do.
struct FigureTrack {
    float& (*number)(FigurePose&) = nullptr;
    float FigureProp::*ofProp = nullptr; // or a number of the prop that a beat brings
    int beat = -1;
    std::vector<Vec2> points; // x: seconds, y: value
    bool isMirrored = false;
};

struct FigureEvent {
    float time = 0;
    std::string name;
};

struct FigureClip {
    std::string name;
    std::string origin; // the first of the clips that it is like, else itself
    float length = 1;
    std::vector<FigureBeat> beats;
    std::vector<FigureTrack> tracks;
    std::vector<FigureEvent> events; // in order of time

    void apply(float time, FigurePose& pose, FigureHands& hands) const;
    void stretch(float seconds);
    void mirror();
};

// Adds one line to a clip. Gives back what is wrong with it, nothing if all is well.
std::string addLine(FigureClip& clip, std::string_view line, const FigureLook& figure);

} // namespace stage
