#include "stage/figure/FigureClip.h"

#include <utility>

#include "stage/figure/FigureCurves.h"
#include "stage/figure/FigureLook.h"
#include "stage/figure/FigureMotions.h"
#include "stage/figure/FigureText.h"

namespace stage {

namespace {

// What "key" can move.
struct Number {
    const char* name;
    float& (*of)(FigurePose&);
};
#define NUMBER(name, member)                                                                                           \
    {                                                                                                                  \
        name, [](FigurePose& p) -> float& { return p.member; }                                                         \
    }
constexpr Number Numbers[] = {
    NUMBER("x", x),
    NUMBER("y", y),
    NUMBER("turn", turn),
    NUMBER("stretch", stretch),
    NUMBER("hip.x", hipX),
    NUMBER("hip.y", hipY),
    NUMBER("lean", lean),
    NUMBER("bow", bow),
    NUMBER("facing", facing),
    NUMBER("head.x", headX),
    NUMBER("head.y", headY),
    NUMBER("tilt", tilt),
    NUMBER("look.x", lookX),
    NUMBER("look.y", lookY),
    NUMBER("gaze.x", gazeX),
    NUMBER("gaze.y", gazeY),
    NUMBER("mouth", mouthOpen),
    NUMBER("round", mouthRound),
    NUMBER("smile", smile),
    NUMBER("ears", ears),
    NUMBER("droop", earDroop),
    NUMBER("tail", tail),
    NUMBER("left.raise", arms[0].raise),
    NUMBER("left.reach", arms[0].reach),
    NUMBER("left.wrist", arms[0].wrist),
    NUMBER("right.raise", arms[1].raise),
    NUMBER("right.reach", arms[1].reach),
    NUMBER("right.wrist", arms[1].wrist),
    NUMBER("left.hand.x", arms[0].x),
    NUMBER("left.hand.y", arms[0].y),
    NUMBER("right.hand.x", arms[1].x),
    NUMBER("right.hand.y", arms[1].y),
    NUMBER("left.foot.x", feet[0].x),
    NUMBER("left.foot.y", feet[0].y),
    NUMBER("left.foot.turn", feet[0].turn),
    NUMBER("right.foot.x", feet[1].x),
    NUMBER("right.foot.y", feet[1].y),
    NUMBER("right.foot.turn", feet[1].turn),
    NUMBER("shadow", shadow),
};
#undef NUMBER

struct PropNumber {
    const char* name;
    float FigureProp::*of;
};
constexpr PropNumber PropNumbers[] = {
    {"x", &FigureProp::x}, {"y", &FigureProp::y}, {"turn", &FigureProp::turn}, {"size", &FigureProp::size}};

struct LayerName {
    const char* name;
    FigureProp::Layer layer;
};
constexpr LayerName Layers[] = {
    {"behind", FigureProp::Layer::Behind}, {"held", FigureProp::Layer::Held}, {"front", FigureProp::Layer::Front}};

struct PlaceName {
    const char* name;
    FigureProp::Place place;
};
constexpr PlaceName Places[] = {
    {"hands", FigureProp::Place::BothHands}, {"head", FigureProp::Place::Head},     {"mouth", FigureProp::Place::Mouth},
    {"feet", FigureProp::Place::Feet},       {"ground", FigureProp::Place::Ground}, {"neck", FigureProp::Place::Neck},
    {"face", FigureProp::Place::Face},       {"line", FigureProp::Place::Line},
};

struct Setting {
    const char* name;
    float& (*of)(FigureBeat&);
};
constexpr Setting Settings[] = {
    {"times", [](FigureBeat& b) -> float& { return b.times; }},
    {"amount", [](FigureBeat& b) -> float& { return b.amount; }},
    {"in", [](FigureBeat& b) -> float& { return b.easeIn; }},
    {"out", [](FigureBeat& b) -> float& { return b.easeOut; }},
    {"at", [](FigureBeat& b) -> float& { return b.angle; }},
    {"apart", [](FigureBeat& b) -> float& { return b.apart; }},
    {"x", [](FigureBeat& b) -> float& { return b.prop.x; }},
    {"y", [](FigureBeat& b) -> float& { return b.prop.y; }},
    {"turn", [](FigureBeat& b) -> float& { return b.prop.turn; }},
    {"size", [](FigureBeat& b) -> float& { return b.prop.size; }},
};

struct Flag {
    const char* name;
    bool& (*of)(FigureBeat&);
};
constexpr Flag Flags[] = {
    {"left", [](FigureBeat& b) -> bool& { return b.left; }},
    {"right", [](FigureBeat& b) -> bool& { return b.right; }},
    {"up", [](FigureBeat& b) -> bool& { return b.up; }},
    {"down", [](FigureBeat& b) -> bool& { return b.down; }},
    {"on", [](FigureBeat& b) -> bool& { return b.on; }},
    {"along", [](FigureBeat& b) -> bool& { return b.prop.isAlong; }},
};

// Takes hold with a small swing back before and a small one beyond, lets go gently.
float hold(const FigureBeat& b, float time) {
    const float full = b.to - b.from;
    const float in = std::min(b.easeIn, full * 0.5f), out = std::min(b.easeOut, full * 0.5f);
    float weight = 1;
    if (in > 0 && time < b.from + in * 1.5f) {
        const float t = (time - b.from) / in;
        weight = t < 1 ? smooth(t) * (1 + 0.1f * t * t * t) - 0.05f * std::sin(t * 3.14159265f) * (1 - t)
                       : 1 + 0.1f * (1 - smooth((t - 1) * 2));
    }
    if (out > 0 && time > b.to - out) weight *= 1 - smooth((time - b.to + out) / out);
    return weight;
}

// How many cycles the figure is ahead of the line. Where the line joins another clip it must be in step with that.
float ahead(const FigureBeat& b, float share) {
    if (b.easeIn > 0 && b.easeOut > 0) return b.phase;
    return b.phase * std::min(1.f, b.times / 4) * smooth(1 - std::abs(2 * share - 1));
}

float valueAt(const FigureTrack& track, float time) {
    std::size_t next = 0;
    while (next < track.points.size() && track.points[next].x <= time) ++next;
    const Vec2 a = track.points[next ? next - 1 : 0], b = track.points[std::min(next, track.points.size() - 1)];
    return b.x > a.x ? mix(a.y, b.y, smooth(a.x, b.x, time)) : a.y;
}

// ---- reading. Each gives back what is wrong, nothing if all is well.

using Fault = std::string_view;

// "tilt", or "ball.x" for the last ball in the lines so far.
std::optional<FigureTrack> trackOf(std::string_view name, const FigureClip& clip, const FigureLook& figure) {
    if (const Number* number = named(Numbers, name)) return FigureTrack{number->of};
    const std::size_t dot = name.rfind('.');
    const PropNumber* number = named(PropNumbers, name.substr(dot + 1));
    const int part = figure.part(name.substr(0, dot));
    for (int beat = int(clip.beats.size()) - 1; number && part >= 0 && beat >= 0; --beat)
        if (clip.beats[std::size_t(beat)].prop.part == part) return FigureTrack{nullptr, number->of, beat};
    return std::nullopt;
}

Fault readKey(FigureClip& clip, Words& words, const FigureLook& figure) {
    std::optional<FigureTrack> found = trackOf(words.next(), clip, figure);
    if (!found) return "no such number";
    FigureTrack& track = *found;
    for (std::string_view point = words.next(); !point.empty(); point = words.next()) {
        const std::size_t colon = point.find(':');
        if (colon == std::string_view::npos) return "a point is time:value";
        track.points.push_back({Words::numberOf(point.substr(0, colon)), Words::numberOf(point.substr(colon + 1))});
    }
    if (track.points.empty()) return "no points";
    clip.tracks.push_back(std::move(track));
    return {};
}

Fault readWord(FigureBeat& beat, std::string_view word) {
    const std::size_t equals = word.find('='), dash = word.find('-');
    if (equals != std::string_view::npos) {
        const Setting* setting = named(Settings, word.substr(0, equals));
        if (!setting) return "no such setting";
        setting->of(beat) = Words::numberOf(word.substr(equals + 1));
    } else if (const Flag* flag = named(Flags, word)) {
        flag->of(beat) = true;
    } else if (const PlaceName* place = named(Places, word)) {
        beat.prop.place = place->place;
    } else if (const LayerName* layer = named(Layers, word)) {
        beat.prop.layer = layer->layer;
    } else if (dash != std::string_view::npos) {
        beat.from = Words::numberOf(word.substr(0, dash));
        if (dash + 1 < word.size()) beat.to = Words::numberOf(word.substr(dash + 1));
    } else {
        return "not understood";
    }
    return {};
}

// Says where a prop belongs, as far as its line has not.
Fault addProp(const FigureClip& clip, FigureBeat& beat) {
    FigureProp& prop = beat.prop;
    prop.part = beat.pick;
    if (beat.isScenery && prop.isInHand() && !beat.left && !beat.right) prop.place = FigureProp::Place::Ground;
    prop.line = int(clip.beats.size());
    if (beat.left && prop.place == FigureProp::Place::RightHand) prop.place = FigureProp::Place::LeftHand;
    if (prop.isInHand() && prop.layer == FigureProp::Layer::Usual)
        prop.layer = beat.up ? FigureProp::Layer::Front : FigureProp::Layer::Held;
    const auto overlaps = [&](const FigureBeat& b) { return b.prop.part >= 0 && b.from < beat.to && beat.from < b.to; };
    return std::ranges::count_if(clip.beats, overlaps) < FigureHands::MostProps ? "" : "too many props at once";
}

Fault readMotion(FigureClip& clip, const FigureMotionKind& kind, Words& words, const FigureLook& figure) {
    FigureBeat beat;
    beat.motion = kind.motion;
    beat.hidesBefore = kind.trait == FigureMotionKind::Trait::HidesBefore;
    beat.isScenery = kind.trait == FigureMotionKind::Trait::Scenery;
    beat.phase = kind.trait == FigureMotionKind::Trait::Rhythm ? figure.phase() : 0;
    beat.easeIn /= figure.tempo();
    beat.easeOut /= figure.tempo();
    beat.to = clip.length;
    beat.times = 0;
    beat.pick = kind.pick ? -1 : 0;
    for (std::string_view word = words.next(); !word.empty(); word = words.next()) {
        const int picked = beat.pick < 0 ? kind.pick(word, figure) : -1;
        if (picked >= 0)
            beat.pick = picked;
        else if (const Fault fault = readWord(beat, word); !fault.empty())
            return fault;
    }
    if (beat.pick < 0) return "no such face, pose or thing";
    if (const Fault fault = kind.pick == thingNamed ? addProp(clip, beat) : ""; !fault.empty()) return fault;
    if (beat.times <= 0)
        beat.times = std::max(1.f, std::round(kind.perSecond * figure.tempo() * (beat.to - beat.from)));
    if (!beat.left && !beat.right) {
        beat.left = kind.sides != FigureMotionKind::Sides::None; // the side where the games' boards stand
        beat.right = kind.sides == FigureMotionKind::Sides::Both;
    }
    clip.beats.push_back(beat);
    return {};
}

Fault readLine(FigureClip& clip, std::string_view key, Words& words, const FigureLook& figure) {
    if (key == "length") {
        clip.length = std::max(0.05f, words.number());
    } else if (key == "event") {
        const float time = words.number();
        const auto later = [](float at, const FigureEvent& event) { return at < event.time; };
        clip.events.insert(std::upper_bound(clip.events.begin(), clip.events.end(), time, later),
                           {time, std::string(words.remaining())});
    } else if (key == "key") {
        return readKey(clip, words, figure);
    } else if (const FigureMotionKind* kind = motionNamed(key)) {
        return readMotion(clip, *kind, words, figure);
    } else {
        return "no such motion";
    }
    return {};
}

} // namespace

std::string addLine(FigureClip& clip, std::string_view line, const FigureLook& figure) {
    Words words(line);
    const std::string_view key = words.next();
    const Fault fault = readLine(clip, key, words, figure);
    return fault.empty() ? "" : std::string(fault) + " in: " + std::string(line);
}

void FigureClip::apply(float time, FigurePose& pose, FigureHands& hands) const {
    // A mirrored line does what it says to the figure's mirror image.
    bool isMirrored = false;
    const auto show = [&](bool mirrored) {
        if (std::exchange(isMirrored, mirrored) != mirrored) stage::mirror(pose, hands);
    };
    for (const FigureBeat& beat : beats) {
        if (time < beat.from && beat.hidesBefore) pose.size = 0;
        if (time < beat.from || time > beat.to || (beat.isScenery && !hands.showsScenery)) continue;
        const float share = (time - beat.from) / std::max(0.001f, beat.to - beat.from);
        show(beat.isMirrored);
        beat.motion(pose, hands, beat, {hold(beat, time), share * beat.times + ahead(beat, share), share});
    }
    for (const FigureTrack& track : tracks) {
        show(track.isMirrored);
        if (track.number) track.number(pose) += valueAt(track, time);
        for (FigureProp& prop : hands.held())
            if (track.ofProp && prop.line == track.beat) prop.*track.ofProp += valueAt(track, time);
    }
    show(false);
}

void FigureClip::stretch(float seconds) {
    const float factor = seconds / length;
    for (FigureBeat& beat : beats) beat.from *= factor, beat.to = beat.to >= length ? seconds : beat.to * factor;
    for (FigureTrack& track : tracks)
        for (Vec2& point : track.points) point.x *= factor;
    for (FigureEvent& event : events) event.time *= factor;
    length = seconds;
}

void FigureClip::mirror() {
    for (FigureBeat& beat : beats) beat.isMirrored = !beat.isMirrored;
    for (FigureTrack& track : tracks) track.isMirrored = !track.isMirrored;
}

} // namespace stage
