#include "modes/tracksnow/ufo/Track.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "stage/scene/World.h"

using namespace abacoro::tracksnow::ufo;

namespace {

void expectFairOptions(const TrackNumbers& numbers) {
    const std::set<int> onTrack(numbers.begin(), numbers.end());
    for (const int place : {1, 2, 4, 5, 7, 8}) {
        const std::vector<int> options = GetOptionNumbers(numbers, place);
        ASSERT_EQ(std::set(options.begin(), options.end()).size(), 4u);
        EXPECT_EQ(options.front(), numbers[std::size_t(place)]);
        const auto known = std::ranges::count_if(options, [&](int option) { return onTrack.contains(option); });
        EXPECT_EQ(std::size_t(known), std::min<std::size_t>(4, onTrack.size()));
    }
}

TEST(UfoTrack, StaysInItsRangeByItsStepsAndTurnsOnlyNearTheEnds) {
    const struct {
        const char* range;
        int most;
        std::set<int> steps;
    } rows[] = {{"1-5", 5, {1, 2, 3}},
                {"1-10", 10, {1, 2, 3}},
                {"1-20", 20, {1, 2, 3, 5}},
                {"1-50", 50, {2, 3, 5, 8, 10}},
                {"nonsense", 10, {1, 2, 3}}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.range);
        std::set<int> seen, steps;
        for (unsigned seed = 0; seed < 300; ++seed) {
            stage::world().chance.seed(seed);
            const TrackNumbers numbers = GenerateTrackNumbers(row.range);
            seen.insert(numbers.begin(), numbers.end());
            for (std::size_t i = 1; i < numbers.size(); ++i) {
                const int by = numbers[i] - numbers[i - 1], before = i > 1 ? numbers[i - 1] - numbers[i - 2] : 0;
                if (numbers[i] != 1 && numbers[i] != row.most) steps.insert(std::abs(by));
                const int room = before > 0 ? row.most - numbers[i - 1] : numbers[i - 1] - 1;
                EXPECT_TRUE(by * before >= 0 || room < *row.steps.rbegin()) << "turns at " << numbers[i - 1];
            }
            expectFairOptions(numbers);
        }
        EXPECT_EQ(*seen.begin(), 1);
        EXPECT_EQ(*seen.rbegin(), row.most);
        EXPECT_EQ(steps, row.steps);
    }
    expectFairOptions({5, 5, 5, 5, 5, 5, 5, 5, 5});
}

} // namespace
