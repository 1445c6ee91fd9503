#include "stage/figure/FigureLook.h"

#include "stage/figure/FigureCurves.h"
#include "stage/figure/FigureText.h"

namespace stage {

using Place = FigureProp::Place;

struct FigureLook::Scene {
    const FigurePose& pose;
    const FigureHands& things;
    const FigureStance& stance;
    FigureBrush& ground; // for what stays there when the figure jumps
    FigureBrush& brush;
};

// ---- reading

namespace {

std::string pictureOf(const FigureFile& file) { return file.path.substr(0, file.path.rfind('.')); }

FigurePart readPart(Words& words) {
    FigurePart part;
    part.name = words.next();
    part.pixels = words.rect();
    part.box = words.rect();
    return part;
}

} // namespace

FigureLook::FigureLook(const FigureFile& figure, std::span<const FigureFile> props, std::vector<std::string>& faults) {
    sheet_.pictures.push_back(pictureOf(figure));
    // The parts stand first in the text, so that everything after them may name them.
    forEachLine(figure.text, [&](Words words) {
        const std::string_view key = words.next();
        read(key, words);
    });
    for (const auto& [index, name] : {std::pair{&mane_, "mane"},
                                      {&head_, "head"},
                                      {&muzzle_, "muzzle"},
                                      {&white_, "white"},
                                      {&iris_, "iris"},
                                      {&cheek_, "cheek"},
                                      {&torso_, "torso"},
                                      {&belly_, "belly"},
                                      {&collar_, "collar"},
                                      {&arm_, "arm"},
                                      {&leg_, "leg"},
                                      {&foot_, "foot"},
                                      {&shadow_, "shadow"},
                                      {&sheet_.stroke, "stroke"},
                                      {&sheet_.solid, "solid"}})
        *index = part(name);
    hands_ = {part("fist"), part("open"), part("point"), part("thumb"), part("back")};
    for (const FigureFile& file : props) readProps(file, faults);
}

void FigureLook::readProps(const FigureFile& file, std::vector<std::string>& faults) {
    sheet_.pictures.push_back(pictureOf(file));
    forEachLine(file.text, [&](Words words) {
        const std::string_view line = words.remaining(), key = words.next();
        if (key == "part") {
            FigurePart prop = readPart(words);
            prop.picture = int(sheet_.pictures.size()) - 1;
            if (const int twin = part(prop.name); twin >= 0)
                faults.push_back(file.path + ": there is a " + prop.name + " already in " +
                                 sheet_.pictures[std::size_t(sheet_.parts[std::size_t(twin)].picture)]);
            else
                sheet_.parts.push_back(std::move(prop));
        } else if (const int prop = part(words.next()); key == "tip" && prop >= 0) {
            const float x = words.number(), y = words.number();
            sheet_.parts[std::size_t(prop)].tip = {x, -y};
        } else {
            faults.push_back(file.path + ": not understood: " + std::string(line));
        }
    });
}

void FigureLook::read(std::string_view key, Words& words) {
    const auto feature = [&](float depth) {
        const int index = part(words.next());
        const float x = words.number(), y = words.number();
        return Feature{index, x, y, depth};
    };
    if (key == "part") {
        sheet_.parts.push_back(readPart(words));
    } else if (key == "prefix") {
        prefix_ = words.next();
    } else if (key == "fur") {
        const Color light = words.color(), middle = words.color(), dark = words.color();
        const auto times = [&](Color shade) {
            return Color{shade.r / std::max(light.r, 0.01f), shade.g / std::max(light.g, 0.01f),
                         shade.b / std::max(light.b, 0.01f)};
        };
        sheet_.middleFur = times(middle);
        sheet_.darkFur = times(dark);
    } else if (key == "line") {
        line_ = words.color();
    } else if (key == "ear") {
        static_cast<Feature&>(ear_) = feature(-8);
        ear_.turn = words.number();
        ear_.bends = words.next() == "bends";
    } else if (key == "nose-at") {
        nose_ = feature(26);
    } else if (key == "teeth") {
        teeth_ = part(words.next());
    } else if (key == "feature") {
        features_.push_back(feature(0));
        features_.back().depth = words.number();
    } else if (key == "tail") {
        tail_.part = part(words.next());
        for (float* number : {&tail_.x, &tail_.y, &tail_.length, &tail_.start, &tail_.curl}) *number = words.number();
    } else if (key == "proportions") {
        for (float* number : {&proportions_.head, &proportions_.body, &proportions_.arms, &proportions_.legs})
            *number = words.number();
    } else if (key == "height") {
        tallness_ = std::max(1.f, words.number());
    } else if (key == "place") { // the scale that the games use there, and how high the figure is at it
        const std::string name(words.next());
        const float scale = words.number(), height = words.number();
        if (scale > 0) places_.emplace_back(name, height / scale);
    }
}

float FigureLook::heightAt(std::string_view place) const {
    for (const auto& [name, height] : places_)
        if (name == place) return height;
    return 0;
}

// ---- points

std::optional<Vec2> FigureLook::point(std::string_view name, const FigurePose& pose, const FigureHands& things) const {
    const FigureStance stance(pose, proportions_);
    if (const auto onBody = stance.point(name)) return stance.whole(*onBody);
    const int prop = part(name);
    if (prop < 0) return std::nullopt;
    for (const FigureProp& thing : things.held()) {
        if (thing.part != prop) continue;
        const Vec2 tip = stance.frameOf(thing)(sheet_.parts[std::size_t(prop)].tip);
        return thing.place == Place::Ground ? tip : stance.whole(tip);
    }
    return point("hands", pose, things); // where it will pop up
}

// ---- painting

void FigureLook::draw(Painter& painter, std::span<TextureRef> textures, const FigurePose& pose,
                      const FigureHands& things, const Affine& place, Color tint) const {
    if (pose.size <= 0) return;
    mesh_.begin(painter, sheet_, textures);
    const FigureStance stance(pose, proportions_);
    FigureBrush ground(sheet_, mesh_, place, tint), brush(sheet_, mesh_, place * stance.whole, tint);
    Scene scene{pose, things, stance, ground, brush};

    drawShadow(scene);
    for (const Place at : {Place::Ground, Place::Feet, Place::Neck, Place::Head, Place::BothHands})
        drawThings(scene, at, true);
    drawTail(scene);
    if (pose.sitting <= 0.5f) drawLegs(scene);
    drawBody(scene);
    if (pose.sitting > 0.5f) drawLegs(scene);
    for (const Side side : BothSides) drawShoulder(scene, side);
    brush.sprite(collar_,
                 Affine::placed(stance.neck + Vec2{pose.facing * 8, 0}, pose.lean + pose.bow, {proportions_.body, 1}));
    drawThings(scene, Place::Neck, false);

    // A hanging arm passes behind the head, a raised one in front of it.
    const auto drawArms = [&](bool raised) {
        if (raised == (stance.arms[0].isRaised && stance.arms[1].isRaised)) drawThings(scene, Place::BothHands, false);
        for (const Side side : BothSides)
            if (stance.arms[std::size_t(side)].isRaised == raised) drawArm(scene, side);
    };
    drawArms(false);
    drawHead(brush, pose, stance.skull);
    drawThings(scene, Place::Head, false);
    drawThings(scene, Place::Mouth, false);
    drawArms(true);
    drawThings(scene, Place::Feet, false);
    drawThings(scene, Place::Ground, false);

    mesh_.paint();
}

void FigureLook::drawThings(Scene& scene, Place place, bool behind) const {
    for (const FigureProp& thing : scene.things.held())
        if (thing.behind == behind && thing.place == place)
            (place == Place::Ground ? scene.ground : scene.brush).sprite(thing.part, scene.stance.frameOf(thing));
}

void FigureLook::drawShadow(Scene& scene) const {
    const FigurePose& pose = scene.pose;
    if (pose.shadow <= 0.01f) return;
    const float nearness = std::clamp(1 - std::max(0.f, pose.y) / 420, 0.25f, 1.f) * pose.shadow * pose.size;
    scene.ground.sprite(shadow_, Affine::placed({pose.x + pose.hipX * 0.5f, 4}, 0, {nearness, nearness}),
                        Color{}.faded(nearness));
}

void FigureLook::drawTail(Scene& scene) const {
    const FigurePose& pose = scene.pose;
    const Affine& pelvis = scene.stance.pelvis;
    if (tail_.length <= 0)
        return scene.brush.sprite(tail_.part, pelvis * Affine::placed({tail_.x, tail_.y}, pose.tail * 0.4f));
    std::array<Vec2, 12> curve;
    Vec2 at = pelvis({tail_.x, tail_.y});
    float angle = tail_.start + pose.tail * 0.35f;
    for (Vec2& point : curve) {
        point = at;
        at += heading(angle) * (tail_.length / float(curve.size() - 1));
        angle += (tail_.curl + pose.tailCurl + pose.tail) / float(curve.size());
    }
    scene.brush.ribbon({tail_.part, tail_.length}, curve);
}

void FigureLook::drawLegs(Scene& scene) const {
    for (const FigureStance::Leg& at : scene.stance.legs) {
        scene.brush.ribbon({leg_, FigureStance::LegLength, 1, true}, at.curve);
        scene.brush.sprite(foot_, at.foot);
    }
}

void FigureLook::drawBody(Scene& scene) const {
    const FigurePose& pose = scene.pose;
    const Vec2 neck = scene.stance.neck, hips = scene.stance.hips, straight = neck - hips;
    const Vec2 back = (neck + hips) / 2 - Vec2{-straight.y, straight.x} * (pose.bow * 0.004f);
    std::array<Vec2, 9> curve = arc<9>(neck, back, hips);
    const float wide = proportions_.body;
    scene.brush.ribbon({torso_, FigureStance::BodyLength, wide * (1 + 0.01f * pose.breath)}, curve);
    // The belly shifts to the side that the figure faces.
    for (std::size_t i = 0; i < curve.size(); ++i) curve[i].x += pose.facing * 22 * (0.4f + float(i) / 8 * 0.6f);
    scene.brush.ribbon({belly_, FigureStance::BodyLength, wide * (1 - 0.08f * std::abs(pose.facing))}, curve);
}

// Grows out of the body without an edge and lies below the collar and the chin; the rest of the arm goes over them.
void FigureLook::drawShoulder(Scene& scene, Side side) const {
    const Affine upright = scene.stance.chest.inverse();
    scene.brush.ribbon({arm_, FigureStance::ArmLength, 1, true}, scene.stance.arms[std::size_t(side)].curve,
                       [&](Vec2 point, float along) {
                           const float aside = outward(side) * upright(point).x / proportions_.body;
                           return std::max(smooth(42, 82, aside), smooth(4, 44, along));
                       });
}

// Falls on the body and the head, so that an arm before them stands out from fur of its own colour.
void FigureLook::drawArmShadow(Scene& scene, Side side) const {
    constexpr Vec2 Fall = {-7, -9};
    const Color fur = sheet_.darkFur, dark = {fur.r * 0.62f, fur.g * 0.56f, fur.b * 0.62f, 0.5f};
    const FigureStance::Arm& at = scene.stance.arms[std::size_t(side)];
    const Affine upright = scene.stance.chest.inverse(), straight = scene.stance.skull.inverse();
    const auto cover = [&](Vec2 point) {
        const Vec2 body = upright(point), face = straight(point) - Vec2{0, 128};
        const float onBody = smooth(92, 74, std::abs(body.x) / proportions_.body) * smooth(-232, -200, body.y) *
                             smooth(-10, -30, body.y);
        const float onHead = smooth(1, 0.8f, length(Vec2{face.x / 156, face.y / 142}));
        return std::max(onBody, onHead);
    };
    std::array<Vec2, 9> curve = at.curve;
    for (Vec2& point : curve) point += Fall;
    scene.brush.ribbon({arm_, FigureStance::ArmLength, 1.06f, false, dark}, curve,
                       [&](Vec2 point, float along) { return cover(point) * smooth(30, 70, along); });
    scene.brush.grid(hands_[std::size_t(scene.things.shapes[std::size_t(side)])], Affine::placed(Fall) * at.hand, 4,
                     [&](Vec2 point) { return dark.faded(cover(point)); });
}

void FigureLook::drawArm(Scene& scene, Side side) const {
    const FigureStance::Arm& at = scene.stance.arms[std::size_t(side)];
    const Place place = side == Side::Left ? Place::LeftHand : Place::RightHand;
    drawArmShadow(scene, side);
    scene.brush.ribbon({arm_, FigureStance::ArmLength, 1, true}, at.curve,
                       [&](Vec2, float along) { return at.isRaised ? smooth(16, 38, along) : smooth(30, 60, along); });
    drawThings(scene, place, true);
    const HandShape shape = scene.things.shapes[std::size_t(side)];
    scene.brush.lit(hands_[std::size_t(shape)], at.hand, FigureStance::HandMiddle);
    drawThings(scene, place, false);
}

} // namespace stage
