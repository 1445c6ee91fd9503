/*
 * Checks the balance questions over many seeds and the swings of the plank after right and wrong
 * answers. Questions are drawn as a level's set of three, and each answer then gets its own tiles;
 * what they contain is gathered over all seeds, to show that every total, digit and place of the
 * answer does occur. Swings are lists of tilts, judged by their extremes, their last angle and
 * their total time.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "modes/puzzles/balance/Equations.h"
#include "modes/puzzles/balance/Swings.h"
#include "stage/scene/World.h"

using namespace abacoro::puzzles::balance;

namespace {

TEST(Balance, EveryQuestionIsTrueAndItsAnswerOfferedOnce) {
    const struct {
        int level;
        std::set<int> totals;
    } rows[] = {{1, {6, 7}}, {2, {6, 7}}, {3, {4, 5, 6, 7, 8, 9}}, {500, {4, 5, 6, 7, 8, 9}}};
    for (const auto& row : rows) {
        SCOPED_TRACE("level " + std::to_string(row.level));
        std::set<int> totals, offered;
        std::set<std::ptrdiff_t> placesOfAnswer;
        for (unsigned seed = 1; seed <= 2000; ++seed) {
            stage::world().seed(seed);
            const auto equations = BuildLevelEquations(row.level);
            ASSERT_EQ(equations.size(), 3u);
            for (const BalanceEquationData& e : equations) {
                ASSERT_EQ(e.LeftA + e.LeftB, e.RightA + e.Answer);
                ASSERT_GE(std::min({e.LeftA, e.LeftB, e.RightA, e.Answer}), 1);
                // Keeps the right side from repeating the left, as in 2 + 4 = 4 + 2. This is why
                // no total is below 4: 3 splits only into 1 and 2, while 4 allows 1 + 3 = 2 + 2.
                ASSERT_TRUE(e.Answer != e.LeftA && e.Answer != e.LeftB);
                ASSERT_EQ(std::ranges::count(equations, e), 1);
                const std::vector<int> tiles = drawTileValues(e.Answer);
                ASSERT_EQ(std::set(tiles.begin(), tiles.end()).size(), 5u);
                ASSERT_EQ(std::ranges::count(tiles, e.Answer), 1);
                totals.insert(e.LeftA + e.LeftB);
                offered.insert(tiles.begin(), tiles.end());
                placesOfAnswer.insert(std::ranges::find(tiles, e.Answer) - tiles.begin());
            }
        }
        EXPECT_EQ(totals, row.totals);
        EXPECT_EQ(offered, (std::set{0, 1, 2, 3, 4, 5, 6, 7, 8, 9}));
        // The answer has to turn up at each of the five places, or its place would give it away.
        EXPECT_EQ(placesOfAnswer.size(), 5u);
    }
}

TEST(Balance, ThePlankLowersItsHeavierSideAndComesToRestInTime) {
    const struct {
        Swing swing;
        float lowest, highest, rests, seconds;
    } rows[] = {{swingForRight(2, true), -2, 2, 0, 1.4f},    {swingForRight(3, false), -2, 12, 12, 2.2f},
                {swingForWrong(2, 4, 3), -12, 12, 12, 1.8f}, {swingForWrong(3, 5, 3), -20, 12, 12, 2.2f},
                {swingForWrong(2, 2, 3), 12, 20, 12, 1.8f},  {swingForWrong(3, 6, 7), 12, 20, 12, 2.2f}};
    for (const auto& row : rows) {
        float seconds = 0;
        for (const Tilt& tilt : row.swing) seconds += tilt.seconds;
        // The seconds are a sum of floats and need a tolerance, while the angles below are
        // compared exactly.
        EXPECT_NEAR(seconds, row.seconds, 0.001);
        // Tilts are compared by their degrees alone, but whole tilts come back, so the angle is
        // read from them afterwards.
        const auto [lowest, highest] = std::ranges::minmax(row.swing, {}, &Tilt::degrees);
        EXPECT_EQ(lowest.degrees, row.lowest);
        EXPECT_EQ(highest.degrees, row.highest);
        EXPECT_EQ(row.swing.back().degrees, row.rests);
    }
}

} // namespace
