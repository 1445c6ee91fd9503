/*
 * Checks the questions of a duel and their answer options over 500 seeds for each row. Limits that
 * hold for a single set of twenty questions are asserted within the seed loop. The largest numbers
 * and the places of the answer are gathered across the seeds and compared afterwards, since one
 * set need not reach them.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "modes/practice/duel/Questions.h"
#include "stage/scene/World.h"

using namespace abacoro::practice::duel;

namespace {

TEST(Duel, TwentyTrueSumsOfTheTickedKinds) {
    // Kinds 1 and 2 add, 3 and 4 subtract, and 1 and 3 stay below ten. Three ticked kinds share
    // twenty questions as 7, 7 and 6, so 1 and 2 together give 13 or 14 additions. Ticking a kind
    // repeatedly changes nothing, and "0" has the limits of "2".
    const struct {
        const char* ticked;
        int fewestAdditions, mostAdditions, fewestBelowTen, largestOperand, largestResult;
    } rows[] = {{"1", 20, 20, 20, 8, 9},     {"2", 20, 20, 0, 49, 50},     {"3", 0, 0, 20, 8, 7},
                {"4", 0, 0, 0, 49, 48},      {"0", 20, 20, 0, 49, 50},     {"31", 10, 10, 20, 8, 9},
                {"123", 13, 14, 13, 49, 50}, {"1234", 10, 10, 10, 49, 50}, {"333333333", 0, 0, 20, 8, 7}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.ticked);
        int largestOperand = 0, largestResult = 0;
        for (unsigned seed = 0; seed < 500; ++seed) {
            stage::world().seed(seed);
            const Equations sums = GenerateQuestions(row.ticked);
            std::set<std::string> different;
            int additions = 0, belowTen = 0;
            for (const DualEquationDetails& sum : sums) {
                ASSERT_GE(std::min({sum.first, sum.second, sum.result()}), 1);
                different.insert(sum.text());
                additions += sum.adds();
                // The largest number of an addition is its result, that of a subtraction its first
                // number, so the larger of these two decides.
                belowTen += std::max(sum.first, sum.result()) < 10;
                largestOperand = std::max({largestOperand, sum.first, sum.second});
                largestResult = std::max(largestResult, sum.result());
            }
            ASSERT_EQ(sums.size(), 20u);
            ASSERT_EQ(different.size(), 20u);
            ASSERT_GE(additions, row.fewestAdditions);
            ASSERT_LE(additions, row.mostAdditions);
            ASSERT_GE(belowTen, row.fewestBelowTen);
        }
        EXPECT_EQ(largestOperand, row.largestOperand);
        EXPECT_EQ(largestResult, row.largestResult);
    }
}

TEST(Duel, TheAnswerStandsAnywhereAmongThreeOthers) {
    // Up to 45 the others may lie as much as 5 below the answer, as 40 does for 45. For 46 and 50
    // they are all larger.
    const struct {
        int answer, lowest, highest; // of the others
    } rows[] = {{1, 2, 6}, {6, 1, 11}, {9, 4, 17}, {30, 25, 59}, {45, 40, 89}, {46, 50, 100}, {50, 51, 104}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.answer);
        std::set<int> offered;
        std::set<std::ptrdiff_t> places;
        for (unsigned seed = 0; seed < 500; ++seed) {
            stage::world().seed(seed);
            const Options options = GenerateAnswerOptions(row.answer);
            ASSERT_EQ(std::set(options.begin(), options.end()).size(), 4u);
            ASSERT_EQ(std::ranges::count(options, row.answer), 1);
            places.insert(std::ranges::find(options, row.answer) - options.begin());
            offered.insert(options.begin(), options.end());
        }
        // The answer has to go first: for 46 it would otherwise be the lowest number instead of
        // 50.
        offered.erase(row.answer);
        EXPECT_EQ(*offered.begin(), row.lowest);
        EXPECT_EQ(*offered.rbegin(), row.highest);
        EXPECT_EQ(places.size(), 4u);
    }
}

} // namespace
