/*
 * Deals honeycomb boards and empties them, alternating between rounds that follow the hints and
 * rounds that tap blocks blindly. AnswerGenerate has to set a target before each round, and it is
 * called only while blocks are left. The hint rounds are what surely shrinks the board, since a
 * blind round that overshoots removes nothing.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "modes/puzzles/additup/Honeycomb.h"
#include "stage/scene/World.h"

using namespace abacoro::puzzles::additup;
using Outcome = Honeycomb::Outcome;

namespace {

void followHintsToTarget(Honeycomb& comb) {
    ASSERT_LE(comb.TargetSum(), TargetSumRange);
    for (int sum = 0; sum < comb.TargetSum();) {
        const std::optional<int> block = comb.hint();
        ASSERT_TRUE(block);
        sum += comb.value(*block);
        ASSERT_LE(sum, comb.TargetSum());
        ASSERT_EQ(comb.tap(*block).outcome, sum == comb.TargetSum() ? Outcome::Reached : Outcome::Selected);
    }
}

// Any blocks at all: they count if they make the target, and all stay if they are too much.
void tapBlindly(Honeycomb& comb) {
    const std::size_t before = comb.inPlay().size();
    std::size_t tapped = 0;
    int sum = 0;
    Outcome outcome = Outcome::Selected;
    // Lowest free block first, until the target is met or passed: with a target of 10, values 4, 3
    // and 5 end at 12, which is too much.
    for (; sum < comb.TargetSum(); ++tapped) {
        const int block = std::ranges::min(comb.freeBlocks());
        sum += comb.value(block);
        outcome = comb.tap(block).outcome;
    }
    const bool fits = sum == comb.TargetSum();
    ASSERT_EQ(outcome, fits ? Outcome::Reached : Outcome::TooMuch);
    ASSERT_EQ(comb.inPlay().size(), fits ? before - tapped : before);
    // The selection is cleared in both cases, so the next round starts from 0.
    ASSERT_EQ(comb.CurrentSum(), 0);
}

void checkThatNoBlockHovers(const Honeycomb& comb) {
    std::set<std::pair<int, int>> cells;
    // emplace reports false for a cell already taken, so two blocks resting in one place fail
    // here.
    for (const int block : comb.inPlay()) ASSERT_TRUE(cells.emplace(columnOf(block), comb.restingRow(block)).second);
    for (const auto& [column, row] : cells) ASSERT_TRUE(row == Rows - 1 || cells.contains({column, row + 1}));
}

TEST(Honeycomb, EveryBoardCanBeEmptied) {
    constexpr unsigned Seeds = 400;
    std::array<int, 3> bands{};
    for (unsigned seed = 0; seed < Seeds; ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        stage::world().seed(seed);
        Honeycomb comb;
        comb.deal();
        std::array<int, Colours> colours{};
        const std::vector<int> order = BlocksListFill();
        ASSERT_TRUE(std::ranges::is_permutation(order, comb.inPlay()));
        for (const int block : order) {
            ASSERT_GE(comb.value(block), 1);
            // Values 1 to 3 go to band 0, 4 to 6 to band 1 and 7 to 9 to band 2. A 10 would give
            // index 3, where at throws.
            ++bands.at(std::size_t(comb.value(block) - 1) / 3);
            ++colours.at(std::size_t(comb.colour(block)));
        }
        ASSERT_EQ(std::ranges::min(colours), 3);
        while (!comb.inPlay().empty()) {
            comb.AnswerGenerate();
            ASSERT_NO_FATAL_FAILURE(followHintsToTarget(comb));
            ASSERT_NO_FATAL_FAILURE(checkThatNoBlockHovers(comb));
            if (comb.inPlay().empty()) break;
            comb.AnswerGenerate();
            ASSERT_NO_FATAL_FAILURE(tapBlindly(comb));
        }
    }
    // The low band holds about a fifth of all blocks and the high band half, which leaves about
    // 0.3 for the middle one.
    EXPECT_NEAR(bands[0] / double(Seeds * Columns * Rows), 0.2, 0.02);
    EXPECT_NEAR(bands[2] / double(Seeds * Columns * Rows), 0.5, 0.02);
}

TEST(Honeycomb, FindsAllSubsets) {
    using Found = std::vector<std::vector<int>>;
    EXPECT_EQ(FindSubsetsThatSumToTarget({2, 3, 5}, 5), (Found{{2, 3}, {5}}));
    // A target of 0 has one solution, the empty subset, which is not the same as finding none.
    EXPECT_EQ(FindSubsetsThatSumToTarget({2, 3, 5}, 0), Found(1));
    EXPECT_EQ(FindSubsetsThatSumToTarget({2, 3, 5}, 11), Found());
}

} // namespace
