#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "base/ExtentionMenthods.h"
#include "modes/tracksnow/snow/Rules.h"

using namespace abacoro;
using namespace abacoro::tracksnow::snow;

namespace {

TEST(SnowRules, TargetsGrowWithEverySixthOne) {
    const std::pair<int, Range> rows[] = {{0, {10, 20}},  {5, {10, 20}},  {6, {10, 30}},   {17, {10, 40}},
                                          {23, {10, 50}}, {24, {11, 50}}, {900, {11, 50}}, {-6, {11, 50}}};
    for (const auto& [drawn, range] : rows) EXPECT_EQ(targetRange(drawn), range) << drawn;
}

TEST(SnowRules, ALongSumIsWrittenInTwoLines) {
    const std::pair<std::vector<int>, std::string> rows[] = {
        {{8}, "8|"}, {{8, 2}, "8+2=10|"}, {{2, 3, 5}, "2+3|+5=10|"}, {{1, 2, 3, 4, 5, 6}, "1+2+3+4|+5+6=21|"}};
    for (const auto& [taken, expected] : rows) {
        std::string all;
        for (const auto& line : written({.target = 50, .taken = taken})) {
            for (const std::string& word : line) all += word;
            all += '|';
        }
        EXPECT_EQ(all, expected);
    }
}

// A child who taps at random. Only the tutorial has no steps of the row to help it out.
TEST(SnowRules, TheRowCanAlwaysMakeTheTarget) {
    for (int game = 0; game < 2000; ++game) {
        const bool isTutorial = game % 5 == 0;
        Sum sum{.target = isTutorial ? TutorialTarget : 10 + game % 41, .isTutorial = isTutorial};
        std::vector<int> row = firstNumbers(sum);
        if (isTutorial) {
            ASSERT_EQ(helpfulNumber(sum, row), 8);
        }
        while (sum.missing() > 0) {
            ASSERT_EQ(std::set(row.begin(), row.end()).size(), BallsInRow);
            ASSERT_GE(std::ranges::min(row), 1);
            ASSERT_LE(std::ranges::max(row), sum.target == 10 ? 10 : 11);
            const std::optional<int> help = helpfulNumber(sum, row);
            ASSERT_TRUE(help && sum.takes(*help)) << sum.missing() << " of " << sum.target << " are missing";

            ExtentionMenthods::Shuffle(row);
            const int tapped = row.back();
            row.pop_back();
            if (sum.takes(tapped)) {
                sum.taken.push_back(tapped);
                sum.isTutorial &= sum.missing() > 0;
                row.push_back(penguinNumber(sum, tapped, row));
                if (sum.isTutorial) {
                    ASSERT_EQ(std::ranges::count(row, sum.missing()), 1);
                }
            } else {
                row.push_back(isTutorial ? tapped : newNumber(sum, row));
            }
        }
    }
}

} // namespace
