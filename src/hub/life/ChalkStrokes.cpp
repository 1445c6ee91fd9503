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
    // Some Indian scripts share most of theirs.
    static const std::vector<Stroke> indianOne{
        {{13, 5}, {-7, 5}, {-15, 18}, {-9, 30}, {1, 33}, {11, 27}, {14, 14}, {14, -33}}};
    static const std::vector<Stroke> indianTwo{{{-15, 27}, {-2, 33}, {12, 28}, {17, 14}, {11, -1}, {-4, -8}, {-17, -5}},
                                               {{-17, -5}, {-5, -11}, {3, -26}, {15, -32}}};
    static const std::vector<Stroke> indianThree{{{-13, 28}, {-1, 33}, {12, 28}, {14, 16}, {6, 8}, {-9, 7}},
                                                 {{-9, 7}, {6, 7}, {15, -3}, {11, -15}, {-3, -20}, {-16, -15}},
                                                 {{-16, -15}, {-5, -20}, {0, -31}, {10, -33}}};
    static const std::vector<Stroke> indianFour{
        {{-14, 32}, {-16, 20}, {0, 0}, {13, -16}, {0, -32}, {-13, -16}, {0, 0}, {16, 20}, {14, 32}}};
    static const std::vector<Stroke> indianFive{{{-17, 29}, {-17, 23}, {-16, 6}, {-11, -6}, {-2, -12}, {16, -6}},
                                                {{16, 36}, {16, -32}}};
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
        {"۴UR",
         {{{17, 31}, {12, 19}, {9, 6}}, {{9, 6}, {3, 24}, {-6, 31}, {-15, 23}, {-16, 9}, {-11, -12}, {-8, -32}}}},
        {"۷UR", {{{11, 32}, {-4, 8}, {-13, -14}, {-14, -30}}, {{-14, -30}, {2, -32}, {17, -30}}}},
        {"१", indianOne},
        {"२", indianTwo},
        {"३", indianThree},
        {"४", indianFour},
        {"५",
         {{{-7, 33}, {-15, 24}, {-16, 11}, {-12, 0}, {-1, -5}, {10, -2}, {15, 9}},
          {{15, 9}, {11, -3}, {16, -15}, {13, -28}, {2, -32}}}},
        {"७", {{{-12, 32}, {-17, 5}, {-11, -24}, {1, -32}, {14, -22}, {16, 8}, {7, 17}, {1, 8}, {4, -7}, {15, -14}}}},
        {"১", {{{-15, 35}, {-13, 17}, {11, -2}, {16, -15}, {12, -26}, {0, -31}, {-12, -25}, {-14, -14}, {-9, -6}}}},
        {"২",
         {{{-14, 35}, {-10, 23}, {6, 17}, {14, 5}, {12, -6}, {0, -15}, {-17, -11}}, {{-17, -11}, {0, -15}, {17, -31}}}},
        {"৩", {{{-17, 22}, {-15, 2}, {-8, -22}, {5, -31}, {15, -23}, {17, -3}, {15, 22}, {6, 30}, {-2, 25}, {-2, 12}}}},
        {"৪",
         {{{0, 2}, {14, 11}, {14, 25}, {0, 31}, {-15, 25}, {-15, 11}, {0, 2}},
          {{0, 2}, {14, -10}, {14, -23}, {0, -31}, {-14, -23}, {-14, -10}, {0, 2}}}},
        {"৫",
         {{{8, 35}, {4, 25}, {-12, 9}, {-17, -8}, {-13, -23}, {1, -31}, {12, -25}},
          {{4, 25}, {8, 12}, {17, 12}},
          {{10, 11}, {6, -3}, {6, -15}, {12, -25}, {17, -27}}}},
        {"৭", indianOne},
        {"૧", indianOne},
        {"૨", indianTwo},
        {"૩",
         {{{-13, 29}, {1, 31}, {14, 26}, {17, 15}, {10, 4}, {-6, 0}},
          {{-6, 0}, {10, 2}, {17, -11}, {17, -25}, {1, -31}, {-13, -27}, {-17, -18}}}},
        {"૪", indianFour},
        {"૫", indianFive},
        {"૭", {{{8, 2}, {-3, 6}, {-10, 18}, {-5, 29}, {3, 31}, {14, 22}, {17, 0}, {13, -24}, {2, -31}, {-17, -6}}}},
        {"੧", indianOne},
        {"੨", indianTwo},
        {"੩", indianThree},
        {"੪", indianFour},
        {"੫", indianFive},
        {"੭", {{{-10, 3}, {-13, 18}, {-7, 29}, {2, 31}, {13, 25}, {16, 6}, {11, -14}, {-1, -25}, {-17, -30}}}},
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
