#include "modes/tracksnow/ufo/Track.h"

#include <optional>

#include "base/Chance.h"
#include "base/Lists.h"

namespace abacoro::tracksnow::ufo {
namespace {

struct Range {
    int most;
    std::vector<int> steps;
};
Range rangeNamed(std::string_view name) {
    if (name == "1-5") return {5, {1, 2, 3}};
    if (name == "1-20") return {20, {1, 2, 3, 5}};
    if (name == "1-50") return {50, {2, 3, 5, 8, 10}};
    return {10, {1, 2, 3}};
}

std::optional<int> tryStep(const Range& range, int from, int direction) {
    constexpr int Tries = 3;
    for (int i = 0; i < Tries; ++i) {
        const int to = from + direction * anyOf(range.steps);
        if (to >= 1 && to <= range.most) return to;
    }
    return std::nullopt;
}

} // namespace

TrackNumbers GenerateTrackNumbers(std::string_view rangeName) {
    const Range range = rangeNamed(rangeName);
    TrackNumbers numbers{drawBetween(1, range.most)};
    int direction = drawIndex(2) == 0 ? 1 : -1;
    for (std::size_t i = 1; i < numbers.size(); ++i) {
        std::optional<int> next = tryStep(range, numbers[i - 1], direction);
        if (!next) {
            direction = -direction;
            next = tryStep(range, numbers[i - 1], direction);
        }
        numbers[i] = next.value_or(direction < 0 ? 1 : range.most);
    }
    return numbers;
}

std::vector<int> GetOptionNumbers(const TrackNumbers& numbers, int place) {
    std::vector<int> options{numbers.at(std::size_t(place))};
    const TrackNumbers pool = shuffled(numbers);
    // Every pass brings at least one new number, the largest so far.
    for (int offset = 0;; ++offset)
        for (const int number : pool) {
            if (!has(options, number + offset)) options.push_back(number + offset);
            if (options.size() == OptionCount) return options;
        }
}

} // namespace abacoro::tracksnow::ufo
