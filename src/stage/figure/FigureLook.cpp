#include "stage/figure/FigureLook.h"

#include <algorithm>

namespace stage {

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
    findParts();
    for (const FigureFile& file : props) readProps(file, faults);
}

void FigureLook::findParts() {
    Parts& p = parts_;
    const std::pair<int&, const char*> named[] = {
        {p.mane, "mane"},     {p.beard, "beard"},        {p.head, "head"},        {p.muzzle, "muzzle"},
        {p.white, "white"},   {p.iris, "iris"},          {p.cheek, "cheek"},      {p.torso, "torso"},
        {p.belly, "belly"},   {p.shirt, "shirt"},        {p.collar, "collar"},    {p.bell, "bell"},
        {p.arm, "arm"},       {p.sleeve, "sleeve"},      {p.leg, "leg"},          {p.trouser, "trouser"},
        {p.foot, "foot"},     {p.footSide, "footSide"},  {p.sole, "sole"},        {p.shadow, "shadow"},
        {p.spark, "spark"},   {sheet_.stroke, "stroke"}, {sheet_.solid, "solid"}, {p.markings, "markings"},
        {p.lashes, "lashes"}, {p.haunch, "haunch"},
    };
    for (const auto& [index, name] : named) index = part(name);
    const char* const hands[] = {"fist", "open", "point", "two", "three", "thumb", "back", "edge", "grip"};
    std::ranges::transform(hands, p.hands.begin(), [this](const char* name) { return part(name); });
    for (int& hand : p.hands)
        if (hand < 0) hand = p.hands.front();
    build_.isAllHead = p.torso < 0 && p.shirt < 0;
    for (int* foot : {&p.footSide, &p.sole})
        if (*foot < 0) *foot = p.foot;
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
    const auto numbers = [&](std::initializer_list<float*> all) {
        for (float* number : all) *number = numberFrom(words.next()).value_or(*number);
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
        numbers({&tail_.x, &tail_.y, &tail_.length, &tail_.start, &tail_.curl});
    } else if (key == "proportions") {
        numbers({&build_.head, &build_.body, &build_.arms, &build_.legs, &build_.trunk, &build_.thickness});
    } else if (key == "shoulder") {
        numbers({&build_.shoulder.x, &build_.shoulder.y});
    } else if (key == "four-legs") {
        build_.isOnFours = true;
    } else if (key == "chin") {
        numbers({&build_.chin});
    } else if (key == "eye") {
        numbers({&eye_.x, &eye_.y, &eyeSize_, &browSize_});
    } else if (key == "tempo") {
        numbers({&tempo_, &phase_});
        tempo_ = std::max(0.1f, tempo_);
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

FigureLook::Places FigureLook::placesOf(const FigureHands& things, const FigureStance& stance) const {
    Places places;
    Vec2 tip;
    std::size_t count = 0;
    for (const FigureProp& thing : things.held()) {
        const Affine frame = stance.frameOf(thing, tip);
        tip = frame(sheet_.parts[std::size_t(thing.part)].tip);
        places[count++] = {frame, tip};
    }
    return places;
}

std::optional<Vec2> FigureLook::point(std::string_view name, const FigurePose& pose, const FigureHands& things) const {
    const FigureStance stance(pose, build_);
    if (const auto onBody = stance.point(name)) return stance.whole(*onBody);
    const int prop = part(name);
    if (prop < 0) return std::nullopt;
    for (std::size_t i = 0; i < things.held().size(); ++i)
        if (things.props[i].part == prop) return placesOf(things, stance)[i].tip;
    return point("hands", pose, things); // where it will pop up
}

} // namespace stage
