#include "modes/learning/Places.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <string_view>
#include <utility>

namespace abacoro::learning {
namespace {

constexpr const char* Dominoes[] = {"o",       "o / o",       " o /o o",     "oo/oo",      "o o/ o /o o",
                                    "ooo/ooo", "o o/ooo/o o", "ooo/o o/ooo", "ooo/ooo/ooo"};
constexpr int LineLength = 5;

// In sizes of a thing: how far apart two middles are, at least and at most.
constexpr float Apart = 1.08f, FarApart = 1.6f;
constexpr float Wobble = 0.03f, Tilt = 5;

std::string pattern(int count) {
    if (count <= int(std::size(Dominoes))) return Dominoes[count - 1];
    std::string lines;
    for (int i = 0; i < count; ++i) lines += i > 0 && i % LineLength == 0 ? "/o" : "o";
    return lines;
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
            if (sign == 'o') steps = {std::max(steps.x, cell.x), std::max(steps.y, cell.y)};
            cell = sign == '/' ? Vec2{0, cell.y + 1} : Vec2{cell.x + 1, cell.y};
        }
    }
    void turnAside() {
        for (Vec2& cell : cells) std::swap(cell.x, cell.y);
        std::swap(steps.x, steps.y);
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

// The pattern as it stands or turned aside, whichever leaves more room for each thing.
Grid gridFor(int count, Vec2 area) {
    const Grid grid(pattern(count));
    Grid aside = grid;
    aside.turnAside();
    return aside.sizeIn(area) > grid.sizeIn(area) ? aside : grid;
}

} // namespace

Places placeThings(int count, Vec2 area, float largest, int variant) {
    const Grid grid = gridFor(count, area);
    Places all{.size = std::min(largest, grid.sizeIn(area)), .places = {}};
    const auto step = [&](float length, float steps) {
        return steps > 0 ? std::min((length - all.size * (1 + 2 * Wobble)) / steps, FarApart * all.size) : 0;
    };
    const float side = count == 2 && variant % 2 == 0 ? -1 : 1; // the others look the same from both
    const Vec2 apart{step(area.x, grid.steps.x), step(area.y, grid.steps.y)};
    for (const Vec2 cell : grid.cells) {
        const int seed = variant * 32 + int(all.places.size());
        const Vec2 fromMiddle{(cell.x - grid.steps.x / 2) * side, grid.steps.y / 2 - cell.y};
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
    for (int i = 0; i <= 13; ++i) { // from the middle outwards
        const float share = 0.5f + (i % 2 ? 0.05f : -0.05f) * float((i + 1) / 2);
        const float here = std::min(sizeIn(first, share), sizeIn(second, 1 - share));
        if (here > size * 1.05f) best = share, size = here;
    }
    return best;
}

} // namespace abacoro::learning
