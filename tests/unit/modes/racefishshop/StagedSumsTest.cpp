#include <gtest/gtest.h>

#include <set>

#include "modes/racefishshop/StagedSums.h"
#include "stage/scene/World.h"

using abacoro::Equation;
using namespace abacoro::racefishshop;

namespace {

TEST(StagedSums, PoolsGrowWithRangeAndChildAndHoldNothingTwice) {
    const struct {
        const char* range;
        int completed;
        size_t size;
        int end, largestAtHead;
    } rows[] = {{"1-5", 0, 25, 5, 5},     {"1-5", 200, 25, 5, 5},   {"1-10", 0, 30, 10, 5},   {"1-10", 4, 22, 10, 5},
                {"1-10", 24, 1, 10, 10},  {"1-10", 25, 25, 10, 10}, {"1-20", 0, 75, 20, 5},   {"1-20", 45, 25, 20, 20},
                {"1-50", 0, 470, 50, 5},  {"1-50", 84, 32, 50, 50}, {"1-50", 114, 1, 50, 20}, {"1-50", 115, 25, 50, 50},
                {"damaged", 0, 30, 10, 5}};
    for (const auto& row : rows)
        for (unsigned seed = 0; seed < 5; ++seed) {
            SCOPED_TRACE(std::string(row.range) + " after " + std::to_string(row.completed));
            stage::world().seed(seed);
            StagedSums sums;
            std::set<std::string> asked;
            do {
                sums.takeHead(row.range, row.completed);
                const Equation& sum = sums.currentEquation();
                const int result = sum.result();
                ASSERT_LE(std::max(sum.first, sum.second), asked.empty() ? row.largestAtHead : row.end);
                ASSERT_TRUE(asked.insert(sum.text()).second);
                ASSERT_GE(result, 1);
                const std::vector<int> band = sums.GenerateWrongPossibilities();
                const std::set<int> different(band.begin(), band.end());
                ASSERT_GE(different.size(), std::max<size_t>(4, band.size()));
                ASSERT_FALSE(different.contains(result));
                ASSERT_GE(*different.begin(), std::max(1, result - (sum.adds() ? 5 : 10)));
                ASSERT_LE(band.size(), size_t(row.end));
            } while (!sums.lstEquations().empty());
            EXPECT_EQ(asked.size(), row.size);
        }
}

TEST(StagedSums, FiveSumsAndFiveDifferencesComeRoundAgain) {
    for (const char* range : {"1-5", "1-50"}) {
        StagedSums sums;
        std::set<std::string> rounds[2];
        int pluses = 0;
        for (int i = 0; i < 20; ++i) {
            sums.GetCurrentQuestion(range);
            rounds[i / 10].insert(sums.currentEquation().text());
            pluses += sums.currentEquation().adds();
        }
        EXPECT_EQ(rounds[0].size(), 10u);
        EXPECT_EQ(rounds[0], rounds[1]);
        EXPECT_EQ(pluses, 10);
    }
}

} // namespace
