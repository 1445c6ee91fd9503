#include "stage/FigureLook.h"

#include <algorithm>
#include <functional>

#include "stage/FigureText.h"

namespace stage {

namespace {

// The skeleton that all figures share, feet on 0.
constexpr float HipHeight = 110, NeckHeight = 324, BodyLength = NeckHeight - HipHeight;
constexpr Vec2 Shoulder = {72, -60}; // from the neck
constexpr float ArmLength = 134, HandMiddle = 15;
constexpr Vec2 Hip = {44, 6}, Ankle = {50, 34};
constexpr Vec2 Eye = {64, 152};
constexpr Vec2 EyeHalf = {34, 40}; // the box of the part "white"
constexpr Vec2 Light = {0.55f, 0.83f};
constexpr Color MouthInside = {0.45f, 0.12f, 0.19f}, MouthDeep = {0.27f, 0.06f, 0.12f}, Tongue = {1, 0.54f, 0.59f},
                Lash = {0.25f, 0.13f, 0.15f};

float smooth(float low, float high, float x) {
    const float t = std::clamp((x - low) / (high - low), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}
Vec2 heading(float degrees) { // 0 points down, 90 to the left of the figure
    const float turn = degrees * 3.14159265f / 180;
    return {std::sin(turn), -std::cos(turn)};
}
float headingOf(Vec2 d) { return std::atan2(d.x, -d.y) * 180 / 3.14159265f; }
Vec2 unit(Vec2 v) {
    const float l = length(v);
    return l > 0 ? v / l : Vec2{0, -1};
}
Vec2 bezier(Vec2 a, Vec2 b, Vec2 c, float t) { return mix(mix(a, b, t), mix(b, c, t), t); }

} // namespace

// Collects the triangles of one figure.
class FigureLook::Brush {
public:
    Brush(const FigureLook& figure, const Affine& rootPlace, Color rootTint)
        : look(figure), place(rootPlace), tint(rootTint) {}

    int vertex(Vec2 position, Vec2 texture, Color color) {
        look.vertices.push_back({place(position), texture, color * tint});
        return int(look.vertices.size()) - 1;
    }
    void rectangle(int a, int b, int c, int d) {
        for (const int i : {a, b, c, a, c, d}) look.indices.push_back(i);
    }
    // A part as it is drawn, its joint at the origin of `at`.
    void sprite(int index, const Affine& at, Color color = {}) {
        grid(index, at, 1, [&](Vec2) { return color; });
    }
    // A part of plain fur, which takes its light from where it is turned to.
    void lit(int index, const Affine& at) {
        if (index < 0) return;
        const Vec2 middle = at({0, -HandMiddle});
        grid(index, at, 4, [&](Vec2 p) { return shade((p - middle) / 30.f); });
    }
    Color shade(Vec2 normal) const {
        const float light = std::clamp(normal.x * Light.x + normal.y * Light.y, -1.f, 1.f);
        return light > 0 ? mix(look.middleFur, Color{}, light) : mix(look.middleFur, look.darkFur, -light);
    }
    // A part that is drawn hanging straight down, bent along a curve. What lies beyond its ends keeps its shape.
    // `cover` says how solid it is at a point, so far along it.
    template <typename Cover> void ribbon(int index, std::span<const Vec2> curve, float drawnLength, float width,
                                          bool isLit, Color color, const Cover& cover) {
        if (index < 0) return;
        const Part& part = look.parts[std::size_t(index)];
        const int columns = isLit ? 4 : 1, last = int(curve.size()) - 1;
        const float top = part.box.y, bottom = part.box.y + part.box.h;
        int before = -1;
        for (int row = -1; row <= last + 1; ++row) {
            const int i = std::clamp(row, 0, last);
            const float v = row < 0 ? top : row > last ? bottom : drawnLength * float(i) / float(last);
            if (row >= 0 && row <= last && (v <= top || v >= bottom)) continue;
            const float place = std::clamp(v / drawnLength, 0.f, 1.f) * float(last);
            const int from = std::min(int(place), last - 1);
            const Vec2 a = curve[std::size_t(from)], b = curve[std::size_t(from + 1)];
            const Vec2 along = unit(row < 0 || row > last ? b - a
                                                          : curve[std::size_t(std::min(i + 1, last))] -
                                                                curve[std::size_t(std::max(i - 1, 0))]);
            const Vec2 across = {-along.y, along.x};
            const float beyond = std::min(v, 0.f) + std::max(v - drawnLength, 0.f);
            const Vec2 middle = mix(a, b, place - float(from)) + along * (beyond * width);
            const Vec2 round = along * (row < 0 ? -0.6f : row > last ? 0.6f : 0.f);
            const int first = int(look.vertices.size());
            for (int column = 0; column <= columns; ++column) {
                const float share = float(column) / float(columns), u = part.box.x + part.box.w * share;
                const Vec2 point = middle + across * (u * width);
                const Color light = isLit ? shade(across * (2 * share - 1) + round) * color : color;
                vertex(point, texel(part, {u, v}), light.faded(cover(point, v)));
            }
            if (before >= 0)
                for (int c = 0; c < columns; ++c) rectangle(before + c, before + c + 1, first + c + 1, first + c);
            before = first;
        }
    }
    void ribbon(int index, std::span<const Vec2> curve, float drawnLength, float width, bool isLit, Color color = {}) {
        ribbon(index, curve, drawnLength, width, isLit, color, [](Vec2, float) { return 1.f; });
    }
    // A line with round ends.
    void line(std::span<const Vec2> curve, float thickness, Color color) {
        ribbon(look.stroke, curve, 40, thickness / 20, false, color);
    }
    // Plain colour between two curves, with soft edges.
    void band(std::span<const Vec2> top, std::span<const Vec2> bottom, Color upper, Color lower) {
        const Part& part = look.parts[std::size_t(look.solid)];
        const Vec2 white = part.pixels.middle();
        int before = -1;
        for (std::size_t i = 0; i < top.size(); ++i) {
            const float soft = top[i].y - bottom[i].y > 0.5f ? 1.2f : 0;
            const int first = vertex(top[i] + Vec2{0, soft}, white, upper.faded(0));
            vertex(top[i], white, upper);
            vertex(bottom[i], white, lower);
            vertex(bottom[i] - Vec2{0, soft}, white, lower.faded(0));
            if (before >= 0)
                for (int c = 0; c < 3; ++c) rectangle(before + c, before + c + 1, first + c + 1, first + c);
            before = first;
        }
    }
    // A part of which only what lies between two curves is seen. Heights are measured in the part's own place.
    template <typename Curve>
    void between(int index, Vec2 at, float size, const Affine& frame, const Curve& upper, const Curve& lower) {
        const Part& part = look.parts[std::size_t(index)];
        constexpr int Columns = 10;
        int before = -1;
        for (int i = 0; i <= Columns; ++i) {
            const float u = part.box.x + part.box.w * float(i) / Columns;
            const float x = at.x + u * size;
            const float top = std::min(at.y - part.box.y * size, upper(x));
            const float bottom = std::min(top, std::max(at.y - (part.box.y + part.box.h) * size, lower(x)));
            const int first = vertex(frame({x, top}), texel(part, {u, (at.y - top) / size}), {});
            vertex(frame({x, bottom}), texel(part, {u, (at.y - bottom) / size}), {});
            if (before >= 0) rectangle(before, before + 1, first + 1, first);
            before = first;
        }
    }

private:
    template <typename Paint> void grid(int index, const Affine& at, int cells, const Paint& paint) {
        if (index < 0) return;
        const Part& part = look.parts[std::size_t(index)];
        const int first = int(look.vertices.size());
        for (int row = 0; row <= cells; ++row)
            for (int column = 0; column <= cells; ++column) {
                const Vec2 p = {part.box.x + part.box.w * float(column) / float(cells),
                                part.box.y + part.box.h * float(row) / float(cells)};
                const Vec2 position = at({p.x, -p.y});
                vertex(position, texel(part, p), paint(position));
            }
        for (int row = 0; row < cells; ++row)
            for (int column = 0; column < cells; ++column) {
                const int corner = first + row * (cells + 1) + column;
                rectangle(corner, corner + 1, corner + cells + 2, corner + cells + 1);
            }
    }
    static Vec2 texel(const Part& part, Vec2 p) {
        return {part.pixels.x + (p.x - part.box.x) / part.box.w * part.pixels.w,
                part.pixels.y + (p.y - part.box.y) / part.box.h * part.pixels.h};
    }

    const FigureLook& look;
    Affine place;
    Color tint;
};

FigureLook::FigureLook(std::string_view text) {
    const auto ratio = [](Color shade, Color light) {
        return Color{shade.r / std::max(light.r, 0.01f), shade.g / std::max(light.g, 0.01f),
                     shade.b / std::max(light.b, 0.01f)};
    };
    // The parts stand first in the text, so that everything after them may name them.
    forEachLine(text, [&](Words words) {
        const std::string_view key = words.next();
        if (key == "part") {
            Part& part = parts.emplace_back();
            part.name = words.next();
            for (Rect* rect : {&part.pixels, &part.box}) {
                rect->x = words.number();
                rect->y = words.number();
                rect->w = words.number();
                rect->h = words.number();
            }
        } else if (key == "fur") {
            const Color light = words.color(), middle = words.color(), dark = words.color();
            middleFur = ratio(middle, light);
            darkFur = ratio(dark, light);
        } else if (key == "line") {
            line = words.color();
        } else if (key == "ear") {
            ear = {part(words.next()), words.number(), words.number(), -8};
            earTurn = words.number();
            earBends = words.next() == "bends";
        } else if (key == "nose-at") {
            nose = {part(words.next()), words.number(), words.number(), 26};
        } else if (key == "teeth") { // that always show below the lip
            teethPart = part(words.next());
        } else if (key == "feature") {
            features.push_back({part(words.next()), words.number(), words.number(), words.number()});
        } else if (key == "tail") {
            tail = {part(words.next()), words.number(), words.number(), words.number(), words.number(), words.number()};
        } else if (key == "height") {
            tallness = std::max(1.f, words.number());
        } else if (key == "place") { // name, the scale that the games use there, the height in canvas units at it
            const std::string name(words.next());
            const float scale = words.number(), height = words.number();
            if (scale > 0) places.emplace_back(name, height / scale);
        } else if (key == "proportions") { // head, body, arms, legs
            headSize = words.number();
            bodyWidth = words.number();
            armLength = words.number();
            legLength = words.number();
        }
    });
    mane = part("mane"), head = part("head"), muzzle = part("muzzle"), white = part("white"), iris = part("iris"),
    cheek = part("cheek"), stroke = part("stroke"), solid = part("solid"), torso = part("torso"), belly = part("belly"),
    collar = part("collar"), armPart = part("arm"), leg = part("leg"), footPart = part("foot"), ground = part("shadow");
    handParts = {part("fist"), part("open"), part("point"), part("thumb"), part("back")};
}

int FigureLook::part(std::string_view name) const {
    const auto found = std::find_if(parts.begin(), parts.end(), [&](const Part& p) { return p.name == name; });
    return found == parts.end() ? -1 : int(found - parts.begin());
}

float FigureLook::heightAt(std::string_view place) const {
    for (const auto& [name, height] : places)
        if (name == place) return height;
    return 0;
}

std::array<Vec2, 2> FigureLook::draw(Painter& painter, const TextureRef& texture, const FigurePose& pose,
                                     const FigureHands& hands, const Affine& place, Color tint) const {
    if (solid < 0 || stroke < 0 || pose.size <= 0) return {};
    vertices.clear();
    indices.clear();

    Brush onGround(*this, place, tint);
    const float lifted = std::max(0.f, pose.y);
    const float nearness = std::clamp(1 - lifted / 420, 0.25f, 1.f) * pose.shadow * pose.size;
    if (pose.shadow > 0.01f)
        onGround.sprite(ground, Affine::placed({pose.x + pose.hipX * 0.5f, 4}, 0, {nearness, nearness}),
                        Color{}.faded(nearness));

    // Squash and stretch keep the volume; turning goes about the middle of the body.
    const Vec2 middle = {0, 250};
    const float tall = 1 + pose.stretch, wide = pose.size / std::sqrt(std::max(0.3f, tall));
    const Affine whole = place * Affine::placed({pose.x, pose.y}) * Affine::placed(middle, pose.turn) *
                         Affine::placed(-middle) * Affine::placed({}, 0, {wide, tall * pose.size});
    Brush brush(*this, whole, tint);

    const float hipHeight = HipHeight * legLength;
    const Vec2 hips = {pose.hipX, hipHeight + pose.hipY};
    const Affine pelvis = Affine::placed(hips, pose.lean * 0.3f);
    const Vec2 neck = hips - heading(-pose.lean - pose.bow) * (BodyLength * (1 + 0.012f * pose.breath));
    const Affine chest = Affine::placed(neck, pose.lean + pose.bow * 1.5f);
    const Affine skull = chest *
                         Affine::placed({pose.headX + pose.facing * 10, 6 + pose.headY}, pose.tilt - pose.lean * 0.4f) *
                         Affine::placed({0, 0}, 0, {headSize, headSize});

    const Affine upright = chest.inverse();

    // Where the arms end
    struct Reach {
        std::array<Vec2, 9> curve;
        Affine hand;
        bool high;
    };
    std::array<Reach, 2> reaches;
    for (const Side side : BothSides) {
        const FigureArm& arm = pose.arms[std::size_t(side)];
        Reach& reach = reaches[std::size_t(side)];
        const float out = outward(side), full = ArmLength * armLength;
        const Vec2 shoulder =
            chest({out * Shoulder.x * bodyWidth - pose.facing * 8, Shoulder.y + arm.shrug + pose.breath * 2});
        const float turned = pose.lean + pose.bow;
        const Vec2 direction = heading(out * arm.raise + turned);
        const Vec2 wrist = shoulder + direction * (full * arm.reach);
        // The elbow lies below the straight line once the arm is up, outside of it while it hangs.
        const float bend = arm.elbow * (1 - 2 * smooth(25, 85, arm.raise));
        const float half = std::sqrt(std::max(0.f, 1 - arm.reach * arm.reach)) * full;
        const Vec2 aside = Vec2{-direction.y, direction.x} * (out * half * bend * 0.92f);
        const Vec2 control = (shoulder + wrist) / 2 + aside;
        for (std::size_t i = 0; i < reach.curve.size(); ++i)
            reach.curve[i] = bezier(shoulder, control, wrist, float(i) / float(reach.curve.size() - 1));
        const float forearm = headingOf(unit(wrist - mix(control, shoulder, 0.15f)));
        // Level hands count from straight up.
        float own = out * arm.wrist + 180, difference = std::remainder(own - forearm, 360.f);
        const float angle = forearm + mix(out * arm.wrist, difference, arm.level);
        reach.hand = Affine::placed(wrist, angle, {-out, 1});
        reach.high = wrist.y > shoulder.y;
    }
    const auto drawProps = [&](bool behind, FigureProp::Place at) {
        for (int i = 0; i < hands.propCount; ++i) {
            const FigureProp& prop = hands.props[std::size_t(i)];
            if (prop.behind != behind || prop.place != at) continue;
            Affine frame;
            switch (at) {
            case FigureProp::Place::LeftHand:
            case FigureProp::Place::RightHand: {
                const Affine& hand = reaches[at == FigureProp::Place::RightHand].hand;
                frame = Affine::placed(hand({0, -HandMiddle}));
                break;
            }
            case FigureProp::Place::BothHands:
                frame = Affine::placed((reaches[0].hand({0, -HandMiddle}) + reaches[1].hand({0, -HandMiddle})) / 2);
                break;
            case FigureProp::Place::Head:
                frame = skull;
                break;
            case FigureProp::Place::Mouth:
                frame = skull * Affine::placed({pose.lookX * 22, 46 + pose.lookY * 16});
                break;
            case FigureProp::Place::Neck:
                frame = chest;
                break;
            case FigureProp::Place::Feet:
                break;
            case FigureProp::Place::Ground:
                break;
            }
            const Affine own =
                frame * Affine::placed({prop.x, prop.y}, prop.turn, {prop.size * prop.narrow, prop.size});
            (at == FigureProp::Place::Ground ? onGround : brush).sprite(prop.part, own);
        }
    };
    // The shoulder grows out of the body without an edge and lies below the collar and the chin; the rest of the arm
    // goes over them.
    const auto drawShoulder = [&](Side side) {
        brush.ribbon(armPart, reaches[std::size_t(side)].curve, ArmLength, 1, true, {}, [&](Vec2 point, float along) {
            const float aside = outward(side) * upright(point).x / bodyWidth;
            return std::max(smooth(42, 82, aside), smooth(4, 44, along));
        });
    };
    const auto drawArm = [&](Side side) {
        const Reach& reach = reaches[std::size_t(side)];
        const auto place = side == Side::Left ? FigureProp::Place::LeftHand : FigureProp::Place::RightHand;
        brush.ribbon(armPart, reach.curve, ArmLength, 1, true, {},
                     [&](Vec2, float along) { return reach.high ? smooth(16, 38, along) : smooth(30, 60, along); });
        drawProps(true, place);
        brush.lit(handParts[std::size_t(hands.shapes[std::size_t(side)])], reach.hand);
        drawProps(false, place);
    };

    using Place = FigureProp::Place;
    for (const Place at : {Place::Ground, Place::Feet, Place::Neck, Place::Head, Place::BothHands}) drawProps(true, at);
    drawTail(brush, pose, pelvis);
    if (pose.sitting <= 0.5f) drawLegs(brush, pose, pelvis);
    drawBody(brush, pose, neck, hips);
    if (pose.sitting > 0.5f) drawLegs(brush, pose, pelvis);
    for (const Side side : BothSides) drawShoulder(side);
    brush.sprite(collar, Affine::placed(neck + Vec2{pose.facing * 8, 0}, pose.lean + pose.bow, {bodyWidth, 1}));
    drawProps(false, Place::Neck);
    // A hanging arm passes behind the head, a raised one in front of it.
    const bool carriesHigh = reaches[0].high && reaches[1].high;
    if (!carriesHigh) drawProps(false, Place::BothHands);
    for (const Side side : BothSides)
        if (!reaches[std::size_t(side)].high) drawArm(side);
    drawHead(brush, pose, skull);
    drawProps(false, Place::Head);
    drawProps(false, Place::Mouth);
    if (carriesHigh) drawProps(false, Place::BothHands);
    for (const Side side : BothSides)
        if (reaches[std::size_t(side)].high) drawArm(side);
    for (const Place at : {Place::Feet, Place::Ground}) drawProps(false, at);

    painter.triangles(texture, vertices, indices);
    return {whole(reaches[0].hand({0, -HandMiddle})), whole(reaches[1].hand({0, -HandMiddle}))};
}

void FigureLook::drawTail(Brush& brush, const FigurePose& pose, const Affine& pelvis) const {
    if (tail.part < 0) return;
    if (tail.length <= 0) {
        brush.sprite(tail.part, pelvis * Affine::placed({tail.x, tail.y}, pose.tail * 0.4f));
        return;
    }
    std::array<Vec2, 12> curve;
    Vec2 at = pelvis({tail.x, tail.y});
    float angle = tail.start + pose.tail * 0.35f;
    const float step = tail.length / float(curve.size() - 1);
    for (Vec2& p : curve) {
        p = at;
        at += heading(angle) * step;
        angle += (tail.curl + pose.tailCurl + pose.tail) / float(curve.size());
    }
    brush.ribbon(tail.part, curve, tail.length, 1, false);
}

void FigureLook::drawLegs(Brush& brush, const FigurePose& pose, const Affine& pelvis) const {
    for (const Side side : BothSides) {
        const FigureFoot& foot = pose.feet[std::size_t(side)];
        const float out = outward(side);
        const Vec2 hip = pelvis({out * Hip.x * bodyWidth, Hip.y});
        const Vec2 ankle = {out * Ankle.x + foot.x, Ankle.y + foot.y};
        const Vec2 way = ankle - hip;
        const float straight = length(Vec2{(Ankle.x - Hip.x), HipHeight * legLength + Hip.y - Ankle.y});
        const float bend = std::sqrt(std::max(0.f, straight * straight - way.x * way.x - way.y * way.y));
        const Vec2 knee = (hip + ankle) / 2 + Vec2{out * bend * 0.7f, bend * 0.25f};
        std::array<Vec2, 6> curve;
        for (std::size_t i = 0; i < curve.size(); ++i)
            curve[i] = bezier(hip, knee, ankle, float(i) / float(curve.size() - 1));
        brush.ribbon(leg, curve, 70, 1, true);
        brush.sprite(footPart, Affine::placed(ankle, out * foot.turn, {-out, 1}));
    }
}

void FigureLook::drawBody(Brush& brush, const FigurePose& pose, Vec2 neck, Vec2 hips) const {
    // A bow bends the back; the belly shifts to the side that the figure faces.
    const Vec2 straight = neck - hips;
    const Vec2 aside = Vec2{-straight.y, straight.x} * (pose.bow * 0.004f);
    std::array<Vec2, 9> curve, front;
    for (std::size_t i = 0; i < curve.size(); ++i) {
        const float t = float(i) / float(curve.size() - 1);
        curve[i] = bezier(neck, (neck + hips) / 2 - aside, hips, t);
        front[i] = curve[i] + Vec2{pose.facing * 22 * (0.4f + t * 0.6f), 0};
    }
    brush.ribbon(torso, curve, BodyLength, bodyWidth * (1 + 0.01f * pose.breath), false);
    brush.ribbon(belly, front, BodyLength, bodyWidth * (1 - 0.08f * std::abs(pose.facing)), false);
}

void FigureLook::drawHead(Brush& brush, const FigurePose& pose, const Affine& skull) const {
    // What lies nearer to the viewer moves further when the face turns.
    const auto at = [&](float x, float y, float depth, float turn = 0, Vec2 size = {1, 1}) {
        return skull * Affine::placed({x + pose.lookX * depth, y + pose.lookY * depth * 0.8f}, turn, size);
    };
    brush.sprite(mane, at(0, pose.hair * 0.2f, -9, pose.hair * 0.12f));
    for (const Side side : BothSides) {
        const float out = outward(side);
        const float turn = -out * (earTurn + pose.earDroop) + pose.ears;
        const Vec2 foot = {out * ear.x + pose.lookX * ear.depth, ear.y + pose.lookY * ear.depth};
        if (!earBends) {
            brush.sprite(ear.part, skull * Affine::placed(foot, turn, {-out, 1}));
            continue;
        }
        std::array<Vec2, 9> curve;
        Vec2 p = foot;
        float angle = 180 + turn;
        for (Vec2& point : curve) {
            point = skull(p);
            p += heading(angle) * (170.f / float(curve.size() - 1));
            angle += (pose.ears * 1.2f - out * pose.earDroop * 1.5f) / float(curve.size());
        }
        brush.ribbon(ear.part, curve, 170, headSize, false);
    }
    brush.sprite(head, skull);
    for (const Side side : BothSides)
        brush.sprite(cheek, at(outward(side) * 114, 90 + pose.eyes[std::size_t(side)].lower * 6, 14),
                     Color{}.faded(std::min(1.f, pose.blush)));
    const float grin = std::max(0.f, pose.smile) * 0.03f + pose.mouthOpen * 0.04f;
    brush.sprite(muzzle, at(0, 56 - pose.mouthOpen * 4, 19, 0, {1 + grin, 1 + pose.mouthOpen * 0.07f}));
    drawMouth(brush, pose, at(0, 0, 22));
    brush.sprite(nose.part, at(nose.x, nose.y + pose.mouthOpen * 2, nose.depth));
    for (const Side side : BothSides) drawEye(brush, pose, at(0, 0, 15), side);
    for (const Feature& f : features)
        brush.sprite(f.part, at(f.x, f.y, f.depth, f.depth < 10 ? pose.hair * 0.4f : 0,
                                {f.x > 0   ? 1.f
                                 : f.x < 0 ? -1.f
                                           : 1.f,
                                 1}));
}

void FigureLook::drawEye(Brush& brush, const FigurePose& pose, const Affine& face, Side side) const {
    const FigureEye& eye = pose.eyes[std::size_t(side)];
    const float out = outward(side), size = pose.eyeSize;
    const Vec2 middle = {out * Eye.x, Eye.y};
    const Vec2 half = EyeHalf * size;
    const float lid = std::clamp(eye.lid, 0.f, 1.f), lower = std::clamp(eye.lower, 0.f, 1.f);
    // Both lids meet in one curve when the eye is shut.
    const auto closed = [&](float u) {
        return mix(-13.f, -2.f, pose.smileEyes) + mix(-9.f, 17.f, pose.smileEyes) * (1 - u * u);
    };
    const auto upper = [&](float x) {
        const float u = (x - middle.x) / half.x;
        const float arch = half.y * (0.3f + 0.7f * std::sqrt(std::max(0.f, 1 - u * u)));
        return middle.y + mix(lid > 0 ? arch : half.y, closed(u), lid);
    };
    const auto under = [&](float x) {
        const float u = (x - middle.x) / half.x;
        return middle.y +
               mix(-half.y, std::min(closed(u), mix(half.y, closed(u), lid)), std::max(lower * 0.55f, lid * lid * lid));
    };
    if (lid < 0.97f) {
        const auto top = std::function<float(float)>(upper), bottom = std::function<float(float)>(under);
        brush.between(white, middle, size, face, top, bottom);
        const Vec2 gaze = {std::clamp(pose.gazeX, -1.f, 1.f) * 9 - out * 4, std::clamp(pose.gazeY, -1.f, 1.f) * 9 - 3};
        brush.between(iris, middle + gaze * size, size * pose.pupil, face, top, bottom);
    }
    // The lash grows with the lid.
    if (lid > 0.04f) {
        const float high = (upper(middle.x) - middle.y) / (36 * size);
        const float reach = 0.9f * std::sqrt(std::max(0.05f, 1 - high * high * (1 - lid)));
        std::array<Vec2, 9> lash;
        for (std::size_t i = 0; i < lash.size(); ++i) {
            const float x = middle.x + half.x * reach * (float(i) / 4 - 1);
            lash[i] = face({x, upper(x)});
        }
        brush.line(lash, mix(4.f, 8.f, lid), mix(line, Lash, smooth(0.5f, 0.95f, lid)));
    }
    std::array<Vec2, 7> brow;
    for (std::size_t i = 0; i < brow.size(); ++i) {
        const float u = float(i) / 3 - 1;
        brow[i] =
            face({middle.x + u * 27, middle.y + 50 + eye.brow * 16 + 11 * (1 - u * u) - 2 * out * u +
                                         eye.frown * out * u * 11 - std::max(0.f, eye.frown) * 6 + (size - 1) * 30});
    }
    brush.line(brow, 9, line);
}

void FigureLook::drawMouth(Brush& brush, const FigurePose& pose, const Affine& face) const {
    constexpr std::size_t Count = 13;
    const float open = std::clamp(pose.mouthOpen, 0.f, 1.3f), round = std::clamp(pose.mouthRound, 0.f, 1.f);
    const float half = 40 * pose.mouthWide * (1 - 0.52f * round);
    const float corner = 48 + pose.smile * 5 * (1 - round);
    std::array<Vec2, Count> top, bottom, row, tongue;
    for (std::size_t i = 0; i < Count; ++i) {
        const float u = 2 * float(i) / (Count - 1) - 1, arch = 1 - u * u;
        const float x = u * half;
        const float upper = corner - pose.smile * 12 * arch * (1 - round) + round * open * 12 * std::sqrt(arch);
        const float lower = upper - open * 42 * mix(arch, std::sqrt(arch), std::max(round, pose.teeth * 0.7f));
        top[i] = {x, upper};
        bottom[i] = {x, lower};
        row[i] = {x, std::max(lower, upper - pose.teeth * 40 * open - (open > 0.45f ? (open - 0.45f) * 16 : 0))};
        tongue[i] = {x, std::clamp(lower + open * 17 * (1 - 2.2f * u * u), lower, upper)};
    }
    const auto place = [&](std::array<Vec2, Count> curve) {
        for (Vec2& p : curve) p = face(p);
        return curve;
    };
    const auto upper = place(top), lower = place(bottom);
    if (open > 0.03f) {
        brush.band(upper, lower, MouthDeep, MouthInside);
        brush.band(place(tongue), lower, Tongue, Tongue);
        brush.band(upper, place(row), {}, {});
        brush.line(lower, 3.5f, MouthInside);
    }
    brush.line(upper, mix(6.f, 4.f, std::min(1.f, open * 3)), MouthInside);
    if (teethPart >= 0 && round < 0.6f)
        brush.sprite(teethPart, face * Affine::placed(top[Count / 2], 0, {1, 0.55f + 0.45f * std::min(1.f, open * 2)}));
}

} // namespace stage
