#include "modes/tracksnow/snow/Rules.h"

#include <algorithm>
#include <numeric>

#include "base/Chance.h"
#include "base/Lists.h"

namespace abacoro::tracksnow::snow {
namespace {

constexpr int TargetsPerBand = 6, Bands = 4;
constexpr std::size_t MostInOneLine = 2;
constexpr int TutorialPair[] = {8, 2}; // in the order in which the hand shows them

// From 1 to `most`, in random order.
std::vector<int> numbersBesides(const std::vector<int>& row, int most) {
    std::vector<int> numbers;
    for (int number = 1; number <= most; ++number)
        if (!has(row, number)) numbers.push_back(number);
    return shuffled(numbers);
}

int largestBall(const Sum& sum) { return sum.target == 10 ? 10 : 11; }

} // namespace

Range targetRange(int drawnBefore) {
    const int band = drawnBefore / TargetsPerBand;
    return band >= 0 && band < Bands ? Range{10, 20 + 10 * band} : Range{11, 50};
}

int Sum::total() const { return std::accumulate(taken.begin(), taken.end(), 0); }

std::vector<std::vector<std::string>> written(const Sum& sum) {
    const std::size_t count = sum.taken.size();
    std::vector<std::vector<std::string>> lines(1);
    for (std::size_t i = 0; i < count; ++i) {
        if (count > MostInOneLine && i == count / 2 + 1) lines.emplace_back();
        if (i > 0) lines.back().push_back("+");
        lines.back().push_back(std::to_string(sum.taken[i]));
    }
    if (count > 1) lines.back().insert(lines.back().end(), {"=", std::to_string(sum.total())});
    return lines;
}

std::vector<int> firstNumbers(const Sum& sum) {
    std::vector<int> row;
    if (sum.isTutorial) row.assign(std::begin(TutorialPair), std::end(TutorialPair));
    for (const int number : numbersBesides(row, sum.isTutorial ? 9 : largestBall(sum))) row.push_back(number);
    row.resize(BallsInRow);
    return shuffled(row);
}

int newNumber(const Sum& sum, const std::vector<int>& row) {
    const std::vector<int> fitting = numbersBesides(row, sum.missing() <= 9 ? sum.missing() : largestBall(sum));
    return fitting.empty() ? numbersBesides(row, 10).front() : fitting.front();
}

int penguinNumber(const Sum& sum, int burst, std::vector<int> row) {
    if (sum.isTutorial && !has(row, sum.missing())) return sum.missing();
    if (helpfulNumber(sum, row)) row.push_back(burst); // the same again only if nothing else would fit
    return newNumber(sum, row);
}

std::optional<int> helpfulNumber(const Sum& sum, const std::vector<int>& row) {
    for (const int number : TutorialPair)
        if (sum.isTutorial && sum.takes(number) && has(row, number)) return number;
    const auto first = std::ranges::find_if(row, [&](int number) { return sum.takes(number); });
    return first == row.end() ? std::nullopt : std::optional(*first);
}

} // namespace abacoro::tracksnow::snow
