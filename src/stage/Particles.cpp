#include "stage/Particles.h"

#include <algorithm>
#include <cmath>

#include "stage/Reading.h"
#include "stage/Template.h"
#include "stage/Textures.h"
#include "stage/World.h"

namespace stage {

namespace {

const ComponentType<Particles> type{"Particles"};

constexpr float Degrees = 3.14159265f / 180;

std::vector<float> numbers(const Attributes& attributes, const char* name) {
    std::vector<float> result;
    for (const std::string& word : wordsOf(attributes.text(name))) {
        const std::optional<float> value = numberFrom(word);
        if (!value) attributes.complain(std::string(name) + ": \"" + word + "\" is no number");
        result.push_back(value.value_or(0));
    }
    return result;
}

// The value at a moment of its life (0..1) of something that goes through these steps.
float stepsAt(const std::vector<float>& steps, float moment) {
    if (steps.empty()) return 1;
    const float at = moment * float(steps.size() - 1);
    const std::size_t before = std::min(std::size_t(at), steps.size() - 1);
    return mix(steps[before], steps[std::min(before + 1, steps.size() - 1)], at - float(before));
}

} // namespace

// Numbers that look thrown, but are always the same for the same piece.
struct Particles::Dice {
    unsigned state;

    Dice(unsigned seed, unsigned number) : state(mixed(seed + mixed(number + 1))) {}
    static unsigned mixed(unsigned value) {
        value = (value ^ (value >> 16)) * 0x7feb352du;
        value = (value ^ (value >> 15)) * 0x846ca68bu;
        return value ^ (value >> 16);
    }
    float roll() { return float(mixed(state += 0x9e3779b9u) >> 8) / float(1u << 24); }
    float between(Range range) { return mix(range.least, range.most, roll()); }
    template <class T> const T& pick(const std::vector<T>& from) {
        return from[std::min(std::size_t(roll() * float(from.size())), from.size() - 1)];
    }
};

Particles::Range Particles::range(const Attributes& attributes, const char* name, Range fallback) {
    const std::vector<float> given = numbers(attributes, name);
    return given.empty() ? fallback : Range{given.front(), given.back()};
}

void Particles::read(const Attributes& attributes) {
    pictures = wordsOf(attributes.text("picture", "dot"));
    std::erase_if(pictures, [&](std::string& picture) {
        if (picture.find('/') == std::string::npos) picture.insert(0, "Texture/Particles/");
        if (pictureSize(picture)) return false;
        attributes.complain("there is no picture \"" + picture + "\"");
        return true;
    });
    for (const std::string& word : wordsOf(attributes.text("colors"))) {
        const std::optional<Color> color = colorFrom(word);
        if (!color) attributes.complain("colors: \"" + word + "\" is no colour");
        colors.push_back(color.value_or(Color{}));
    }
    if (colors.empty()) colors.push_back({});
    grow = numbers(attributes, "grow");
    opacity = numbers(attributes, "opacity");

    burst = attributes.whole("burst");
    every = attributes.number("every");
    times = attributes.whole("times", every > 0 ? 0 : 1);
    rate = attributes.number("rate");
    during = attributes.number("during");
    start = attributes.number("start");

    area = attributes.pair("area");
    ring = attributes.number("ring");
    together = attributes.yes("together");
    stay = attributes.yes("stay");

    life = range(attributes, "life", {1, 1});
    speed = range(attributes, "speed", {0, 0});
    direction = range(attributes, "direction", {0, 360});
    gravity = attributes.number("gravity");
    drag = attributes.number("drag");
    sway = attributes.pair("sway");

    size = range(attributes, "size", {24, 24});
    turn = range(attributes, "turn", {0, 0});
    spin = range(attributes, "spin", {0, 0});
    flutter = range(attributes, "flutter", {0, 0});
    along = attributes.yes("along");
    glow = attributes.yes("glow");
}

void Particles::copied(const Component& original) {
    const auto& from = static_cast<const Particles&>(original);
    tint = from.tint;
    enlarged = from.enlarged;
}

void Particles::restart() {
    seed = world().decoration();
    time = stopped = 0;
    births.clear();
}

void Particles::stopEmitting() {
    if (stopped == 0) stopped = std::max(time, 1e-6f);
}

bool Particles::isOver() const {
    float last = start;
    if (rate > 0) last = during > 0 ? start + during : INFINITY;
    if (burst > 0) last = std::max(last, times > 0 ? start + every * float(times - 1) : INFINITY);
    if (stopped > 0) last = std::min(last, stopped);
    return time > last + life.most;
}

// Visits every piece that may be in the air: its number, the number of its burst, and its age.
template <class Visit> void Particles::eachAlive(Visit visit) const {
    const float now = time - start, end = stopped > 0 ? stopped - start : INFINITY;
    const float oldest = std::max(0.f, now - life.most);
    if (now < 0) return;
    if (burst > 0) {
        const int first = every > 0 ? int(std::ceil(oldest / every)) : 0;
        const int last = every > 0 ? int(now / every) : 0;
        for (int b = first; b <= last && (times == 0 || b < times); ++b) {
            const float born = float(b) * every;
            if (born > end || now - born > life.most) continue;
            for (int i = 0; i < burst; ++i) visit(unsigned(b * burst + i) * 2, unsigned(b), now - born);
        }
    }
    if (rate > 0) {
        const float latest = std::min({now, end, during > 0 ? during : INFINITY});
        for (int i = int(std::ceil(oldest * rate)); float(i) <= latest * rate; ++i)
            visit(unsigned(i) * 2 + 1, unsigned(i), now - float(i) / rate);
    }
}

void Particles::animate(float seconds) {
    time += seconds;
    if (!stay) return;
    std::erase_if(births, [this](const Birth& birth) { return time - birth.time > life.most; });
    eachAlive([this](unsigned number, unsigned, float age) {
        const auto same = [number](const Birth& birth) { return birth.number == number; };
        if (std::none_of(births.begin(), births.end(), same)) births.push_back({number, time - age, node().toCanvas()});
    });
}

void Particles::draw(Painter& painter, const Affine& place, Color shade) {
    if (pictures.empty()) return;
    if (textures.empty())
        for (const std::string& picture : pictures) textures.push_back(painter.picture(picture));
    painter.glow(glow);
    static std::vector<std::vector<Vertex>> sheets; // the corners for each picture
    static std::vector<int> order;
    sheets.resize(std::max(sheets.size(), textures.size()));
    if (stay) {
        for (const Birth& birth : births)
            drawOne(birth.number, birth.number, time - birth.time, birth.place, shade, sheets);
    } else {
        eachAlive(
            [&](unsigned number, unsigned group, float age) { drawOne(number, group, age, place, shade, sheets); });
    }
    for (std::size_t i = 0; i < textures.size(); ++i) {
        std::vector<Vertex>& corners = sheets[i];
        for (int k = int(order.size()) / 6 * 4; k < int(corners.size()); k += 4)
            order.insert(order.end(), {k, k + 1, k + 2, k, k + 2, k + 3});
        if (!corners.empty() && textures[i])
            painter.triangles(textures[i], corners, std::span(order).first(corners.size() / 4 * 6));
        corners.clear();
    }
    painter.glow(false);
}

void Particles::drawOne(unsigned number, unsigned group, float age, const Affine& place, Color shade,
                        std::vector<std::vector<Vertex>>& sheets) const {
    Dice dice(seed, number), shared(~seed, group);
    const float lasts = dice.between(life);
    if (age >= lasts) return;
    const float moment = age / lasts;

    // The pieces of a burst share the directions evenly.
    float part = dice.roll();
    if (number % 2 == 0) part = (float(number / 2 % unsigned(burst)) + part) / float(burst);
    const float heading = mix(direction.least, direction.most, part) * Degrees, fast = dice.between(speed);

    // Air slows a piece down: what is left of its speed shrinks evenly.
    const Vec2 course{std::cos(heading), std::sin(heading)};
    const float gone = drag > 0 ? (1 - std::exp(-drag * age)) / drag : age;
    const float fall = drag > 0 ? gravity * (age - gone) / drag : gravity * age * age / 2;
    const float swing = dice.roll() * 360;
    Dice& birthplace = together ? shared : dice;
    Vec2 at{(birthplace.roll() - 0.5f) * area.x, (birthplace.roll() - 0.5f) * area.y};
    at += course * (ring + fast * gone) + Vec2{0, fall};
    at.x += sway.x * (std::sin((swing + 360 * sway.y * age) * Degrees) - std::sin(swing * Degrees));

    float angle = dice.between(turn) + dice.between(spin) * age;
    if (along) {
        const float left = drag > 0 ? std::exp(-drag * age) : 1;
        const Vec2 now = course * (fast * left) + Vec2{0, gravity * (drag > 0 ? gone : age)};
        angle += std::atan2(now.y, now.x) / Degrees;
    }
    const float beats = dice.between(flutter);
    const float fold = beats > 0 ? std::cos((dice.roll() + beats * age) * 360 * Degrees) : 1;
    const float large = dice.between(size) * enlarged * stepsAt(grow, moment);

    const std::size_t sheet = std::min(std::size_t(dice.roll() * float(textures.size())), textures.size() - 1);
    if (!textures[sheet]) return;
    const Color color = (together ? shared : dice).pick(colors) * tint * shade;
    const Color seen = color.faded(stepsAt(opacity, moment));
    const Vec2 pixels = textures[sheet]->size();
    const Vec2 half = pixels * (large / std::max(pixels.x, pixels.y) / 2);
    // A stretched effect reaches farther one way, but its pieces keep their shape.
    const float stretch = std::sqrt(std::abs(place.determinant()));
    const float leaning = std::atan2(place.b, place.a) / Degrees;
    const Affine own = Affine::placed(place(at), angle + leaning, {stretch, stretch * fold});
    std::vector<Vertex>& corners = sheets[sheet];
    corners.push_back({own({-half.x, half.y}), {0, 0}, seen});
    corners.push_back({own({half.x, half.y}), {pixels.x, 0}, seen});
    corners.push_back({own({half.x, -half.y}), pixels, seen});
    corners.push_back({own({-half.x, -half.y}), {0, pixels.y}, seen});
}

} // namespace stage
