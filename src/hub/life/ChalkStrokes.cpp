#include "hub/life/ChalkStrokes.h"

#include <algorithm>
#include <map>

namespace abacoro::hub {
namespace {

constexpr float Pitch = 45;                     // from sign to sign
constexpr float OnSlate = 1.5f, InTheAir = 3.f; // the length of a step

// A stroke is a smooth curve through its points; at a corner a new one begins. The origin is the sign's middle.
using Stroke = std::vector<Vec2>;
const std::map<std::string, std::vector<Stroke>>& strokes() {
    static const Stroke stem{{-12, 32}, {-6, 4}, {-4, -32}};
    static const std::vector<Stroke> one{{{-4, 32}, {2, 4}, {3, -32}}};
    static const std::vector<Stroke> two{{{16, 32}, {12, 17}, {0, 16}, {-12, 32}}, stem};
    static const std::vector<Stroke> three{
        {{18, 32}, {14, 17}, {6, 18}, {4, 30}}, {{4, 30}, {0, 16}, {-7, 18}, {-12, 32}}, stem};
    static const std::vector<Stroke> seven{{{-16, 30}, {-6, 4}, {0, -32}}, {{0, -32}, {6, 4}, {16, 30}}};
    static const std::map<std::string, std::vector<Stroke>> all{
        {"+", {{{0, 14}, {0, -14}}, {{-13, 0}, {13, 1}}}},
        {"-", {{{-13, 0}, {13, 1}}}},
        {"=", {{{-12, 8}, {12, 9}}, {{-12, -9}, {12, -8}}}},
        {"<", {{{12, 15}, {-12, 0}}, {{-12, 0}, {12, -15}}}},
        {"1", {{{-12, 18}, {4, 33}}, {{4, 33}, {3, -33}}}},
        {"2", {{{-15, 18}, {-9, 30}, {3, 33}, {14, 24}, {12, 6}, {-2, -14}, {-16, -32}}, {{-16, -32}, {17, -32}}}},
        {"3",
         {{{-14, 25}, {-1, 33}, {12, 26}, {11, 11}, {-4, 3}},
          {{-4, 3}, {11, -3}, {16, -17}, {9, -30}, {-4, -33}, {-16, -25}}}},
        {"4", {{{-4, 33}, {-17, -12}}, {{-17, -12}, {18, -12}}, {{9, 14}, {8, -33}}}},
        {"5",
         {{{-10, 32}, {-13, 4}},
          {{-13, 4}, {1, 8}, {13, 1}, {16, -15}, {9, -30}, {-4, -33}, {-16, -26}},
          {{-10, 32}, {14, 32}}}},
        {"7", {{{-16, 32}, {16, 32}}, {{16, 32}, {3, 2}, {-6, -33}}}},
        {"١", one},
        {"٢", two},
        {"٣", three},
        {"٤", {{{9, 32}, {-6, 26}, {-10, 13}, {6, 4}}, {{6, 4}, {-10, -8}, {-13, -24}, {0, -32}, {15, -28}}}},
        {"٥", {{{0, 22}, {-13, 2}, {-14, -16}, {0, -24}, {14, -16}, {13, 2}, {0, 22}}}},
        {"٧", seven},
        {"۱", one},
        {"۲", two},
        {"۳", three},
        {"۴", {{{14, 31}, {4, 32}, {1, 21}, {8, 13}}, {{18, 15}, {6, 11}, {-5, 15}, {-12, 32}}, stem}},
        {"۵",
         {{{0, 30}, {-13, 2}, {-16, -20}, {-8, -29}, {0, -19}}, {{0, -19}, {8, -29}, {16, -20}, {13, 2}, {0, 30}}}},
        {"۷", seven},
    };
    return all;
}

// `along` counts the stroke's points.
Vec2 pointOf(const Stroke& stroke, float along) {
    const int last = int(stroke.size()) - 1, from = std::min(int(along), last - 1);
    const auto point = [&](int offset) { return stroke[std::size_t(std::clamp(from + offset, 0, last))]; };
    const Vec2 a = point(-1), b = point(0), c = point(1), d = point(2);
    const float t = along - float(from);
    return b + ((c - a) + ((a * 2 - b * 5 + c * 4 - d) + ((b - c) * 3 + d - a) * t) * t) * (t / 2);
}

} // namespace

bool canChalk(const std::string& sign) { return strokes().contains(sign); }

std::vector<ChalkStep> chalkWay(const std::vector<std::string>& signs, bool mirrored) {
    std::vector<ChalkStep> way;
    const auto goTo = [&way](Vec2 to, int sign, bool touches) {
        if (way.empty()) return way.push_back({to, sign, touches});
        const float step = touches ? OnSlate : InTheAir;
        for (float left; (left = distance(way.back().at, to)) >= step;)
            way.push_back({mix(way.back().at, to, step / left), sign, touches});
    };
    const int count = int(signs.size());
    for (int sign = 0; sign < count; ++sign) {
        const Affine place =
            Affine::placed({(float(sign) - float(count - 1) / 2) * Pitch, 0}, 0, {mirrored ? -1.f : 1.f, 1});
        for (const Stroke& stroke : strokes().at(signs[std::size_t(sign)])) {
            goTo(place(stroke.front()), sign, way.empty());
            for (float along = 0; along <= float(stroke.size() - 1); along += 0.125f)
                goTo(place(pointOf(stroke, along)), sign, true);
        }
    }
    return way;
}

} // namespace abacoro::hub
