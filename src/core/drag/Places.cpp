#include "core/drag/Places.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <string_view>
#include <utility>

namespace abacoro {
namespace {

// For two to ten things; "/" begins the next row.
constexpr const char* Patterns[][5] = {
    {"o / o", "oo", " o/o ", "o/o", " o  /  o "},
    {" o /o o", "ooo", "o o/ o ", "o  / o /  o", "o / o/o "},
    {"oo/oo", " o /o o/ o ", "o o / o o", "ooo/ o ", "o  /ooo"},
    {"o o/ o /o o", " o o /o o o", "o o o/ o o ", "ooo/o o", "o o/ooo"},
    {"ooo/ooo", "  o  / o o /o o o", " o o /o   o/ o o ", "o o o / o o o", "o o o/ o o /  o  "},
    {"o o/ooo/o o", " o o /o o o/ o o ", " o o o /o o o o", "o o o o/ o o o ", "ooo/ o /ooo"},
    {"oooo/oooo", "ooo/o o/ooo", "o o o/ o o /o o o", " oo /oooo/ oo ", "o o o o / o o o o"},
    {"ooo/ooo/ooo", " o o o o /o o o o o", "  o o  / o o o /o o o o", "o o o o o/ o o o o ", "o o o / o o o/o o o "},
    {"ooooo/ooooo", " o o o /o o o o/ o o o ", "   o   /  o o  / o o o /o o o o", "oooo/o  o/oooo",
     "o o o o/ o   o /o o o o"},
};
// Lines of five are the easiest to count: others are taken only if they make things so much larger.
constexpr int LineLength = 5;
constexpr float WorthAChange = 1.15f;
constexpr float Upright = 1.2f; // on an area so much higher than wide, every pattern may be turned aside

// In sizes of a thing: how far apart two middles are, at least and at most.
constexpr float Apart = 1.08f, FarApart = 1.6f;
constexpr float Wobble = 0.03f, Tilt = 5;

bool hasPatterns(int count) { return count >= 2 && count - 2 < int(std::size(Patterns)); }

std::string lines(int count, int length) {
    std::string pattern;
    for (int i = 0; i < count; ++i) pattern += i > 0 && i % length == 0 ? "/o" : "o";
    return pattern;
}

// Between -1 and 1, always the same for the same thing.
float chanceOf(int seed) { return float((seed * 7919 + 104729) % 2003) / 1001.f - 1; }

struct Grid {
    std::vector<Vec2> cells; // whole numbers from the upper left
    Vec2 steps;              // from the first to the last column and row

    explicit Grid(std::string_view pattern) {
        Vec2 cell;
        for (const char sign : pattern) {
            if (sign == 'o') cells.push_back(cell);
            if (sign != '/') steps = {std::max(steps.x, cell.x), std::max(steps.y, cell.y)};
            cell = sign == '/' ? Vec2{0, cell.y + 1} : Vec2{cell.x + 1, cell.y};
        }
    }
    void turnAside() {
        for (Vec2& cell : cells) std::swap(cell.x, cell.y);
        std::swap(steps.x, steps.y);
        std::ranges::sort(cells, {}, [](Vec2 cell) { return std::pair(cell.y, cell.x); });
    }
    // The grid is stretched over the area. Two things keep clear of each other beside or above one another, whichever
    // leaves them larger.
    float sizeIn(Vec2 area) const {
        const float edge = 1 + 2 * Wobble;
        const auto sizeAlong = [&](float length, float all, float between) {
            return between > 0 ? length / (edge + Apart * all / between) : 0;
        };
        float size = std::min(area.x, area.y) / edge;
        for (std::size_t i = 0; i < cells.size(); ++i)
            for (std::size_t j = 0; j < i; ++j) {
                const Vec2 between = cells[i] - cells[j];
                size = std::min(size, std::max(sizeAlong(area.x, steps.x, std::abs(between.x)),
                                               sizeAlong(area.y, steps.y, std::abs(between.y))));
            }
        return size;
    }
};

Grid gridFor(int count, Vec2 area, int layout = 1) {
    Grid best(hasPatterns(count) ? Patterns[count - 2][layout - 1] : lines(count, LineLength));
    float toBeat = best.sizeIn(area) * WorthAChange;
    const auto consider = [&](const Grid& other) {
        if (const float size = other.sizeIn(area); size > toBeat) best = other, toBeat = size;
    };
    if (hasPatterns(count) && (layout == 1 || area.y > area.x * Upright)) {
        Grid aside = best;
        aside.turnAside();
        consider(aside);
    }
    if (count > LineLength && (layout == 1 || !hasPatterns(count)))
        for (const int length : {4, 3, 2, 6}) consider(Grid(lines(count, length)));
    return best;
}

} // namespace

Places placeThings(int count, Vec2 area, float largest, int layout) {
    const Grid grid = gridFor(count, area, layout);
    Places all{.size = std::min(largest, grid.sizeIn(area)), .places = {}};
    const auto step = [&](float length, float steps) {
        return steps > 0 ? std::min((length - all.size * (1 + 2 * Wobble)) / steps, FarApart * all.size) : 0;
    };
    const Vec2 apart{step(area.x, grid.steps.x), step(area.y, grid.steps.y)};
    for (const Vec2 cell : grid.cells) {
        const int seed = layout * 32 + int(all.places.size());
        const Vec2 fromMiddle{cell.x - grid.steps.x / 2, grid.steps.y / 2 - cell.y};
        const Vec2 off{chanceOf(seed * 3), chanceOf(seed * 3 + 1)};
        all.places.push_back({fromMiddle * apart + off * (Wobble * all.size), Tilt * chanceOf(seed * 3 + 2)});
    }
    return all;
}

float shareOfFirst(int first, int second, Vec2 area, float largest) {
    const auto sizeIn = [&](int count, float share) {
        const Vec2 part{area.x * share, area.y};
        return std::min(largest, gridFor(count, part).sizeIn(part));
    };
    float best = 0.5f, size = 0;
    for (int i = 0; i <= 14; ++i) { // from the middle outwards
        const float share = 0.5f + (i % 2 ? 0.05f : -0.05f) * float((i + 1) / 2);
        const float here = std::min(sizeIn(first, share), sizeIn(second, 1 - share));
        if (here > size * 1.05f) best = share, size = here;
    }
    return best;
}

} // namespace abacoro
