/*
 * Plays random three by three grids with blanks and compares each number the grid takes or refuses
 * with a full search of its own. For every blank, fillingsOf lists the fillings that still agree
 * with what is shown, and fill must accept an option exactly when one of them has it in that cell.
 * Numbers accepted earlier narrow the later searches, so the list is made anew for each blank. A
 * second test fixes the order in which the game picks blanks by itself.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <vector>

#include "base/Chance.h"
#include "modes/practice/sumgrid/Grid.h"

using namespace abacoro::practice::sumgrid;

namespace {

std::vector<Cell> blanksOf(const Grid& grid) {
    std::vector<Cell> blanks;
    for (int i = 0; i < Side * Side; ++i)
        if (grid.isBlank({i / Side, i % Side})) blanks.push_back({i / Side, i % Side});
    return blanks;
}

// Every filling with true sums, found another way than the game's: the upper left four numbers decide the rest.
std::vector<Numbers> fillingsOf(const Grid& grid) {
    // A shown number is its own least and most, so the loops below run once for it. A blank goes
    // up to 25, because three answers of at most 9 sum to 27 and the other two numbers take at
    // least 1 each.
    const auto range = [&](Cell cell) {
        return grid.isBlank(cell) ? std::pair{1, 25} : std::pair{grid.shown(cell), grid.shown(cell)};
    };
    // The five numbers worked out from the sums can come out below 1 or differ from what is shown,
    // so all nine are checked.
    const auto fits = [&](const Numbers& numbers) {
        for (int i = 0; i < Side * Side; ++i) {
            const auto [least, most] = range({i / Side, i % Side});
            if (numbers[i / Side][i % Side] < least || numbers[i / Side][i % Side] > most) return false;
        }
        return true;
    };
    std::vector<Numbers> all;
    for (auto [a, lastA] = range({0, 0}); a <= lastA; ++a)
        for (auto [b, lastB] = range({0, 1}); b <= lastB && a + b < grid.rowSum(0); ++b)
            for (auto [c, lastC] = range({1, 0}); c <= lastC && a + c < grid.columnSum(0); ++c)
                for (auto [d, lastD] = range({1, 1}); d <= lastD; ++d) {
                    // With row sums 6 and 15 and column sums 12, 15 and 18, the choice 1, 2, 4, 5
                    // gives 3 and 6 at the row ends and 7, 8, 9 below. The last row needs no check
                    // of its own sum, since rows and columns share one total.
                    Numbers n{{{a, b, grid.rowSum(0) - a - b}, {c, d, grid.rowSum(1) - c - d}}};
                    for (int i = 0; i < Side; ++i) n[2][i] = grid.columnSum(i) - n[0][i] - n[1][i];
                    if (fits(n)) all.push_back(n);
                }
    return all;
}

void checkFresh(const Grid& grid) {
    for (int i = 0; i < Side; ++i) {
        ASSERT_TRUE(grid.blanksInColumn(i) == 1 || grid.blanksInColumn(i) == 2);
        for (int j = 0; j < Side; ++j) ASSERT_TRUE(grid.answer({i, j}) >= 1 && grid.answer({i, j}) <= 9);
    }
}

void checkOptions(const Options& options, int answer) {
    ASSERT_EQ(std::set(options.begin(), options.end()).size(), options.size());
    ASSERT_EQ(std::ranges::count(options, answer), 1);
    // For an answer of 2 the options lie between 1 and 5, as nothing below 1 is offered.
    ASSERT_GE(std::ranges::min(options), std::max(1, answer - 3));
    ASSERT_LE(std::ranges::max(options), answer + 3);
}

// The child takes the blanks in any order, and tries the options from the first to the last.
TEST(SumGrid, TakesExactlyTheNumbersWithWhichAllSumsCanComeTrue) {
    int otherFillings = 0;
    for (unsigned seed = 0; seed < 2000; ++seed) {
        SCOPED_TRACE(seed);
        stage::world().chance.seed(seed);
        const Grid fresh = GenerateGrid();
        ASSERT_NO_FATAL_FAILURE(checkFresh(fresh));
        Grid grid = fresh;
        for (const Cell cell : abacoro::shuffled(blanksOf(grid))) {
            const int answer = grid.answer(cell);
            const Options options = GenerateOptions(answer);
            ASSERT_NO_FATAL_FAILURE(checkOptions(options, answer));
            const std::vector<Numbers> fillings = fillingsOf(grid);
            for (const int number : options) {
                const auto has = [&](const Numbers& filling) { return filling[cell.row][cell.column] == number; };
                const bool taken = grid.fill(cell, number);
                ASSERT_EQ(taken, std::ranges::any_of(fillings, has));
                if (taken) break;
            }
            // Some option must have fitted, whatever was accepted in the other blanks before.
            ASSERT_FALSE(grid.isBlank(cell));
            otherFillings += grid.shown(cell) != answer;
        }
        for (int i = 0; i < Side; ++i) {
            ASSERT_EQ(grid.shown({i, 0}) + grid.shown({i, 1}) + grid.shown({i, 2}), fresh.rowSum(i));
            ASSERT_EQ(grid.shown({0, i}) + grid.shown({1, i}) + grid.shown({2, i}), fresh.columnSum(i));
        }
    }
    // Guards the test itself: without enough cells that took another number than the answer, it
    // would not show that such numbers are accepted. In a block of four blanks, 1, 2 over 4, 5 can
    // also be 2, 1 over 3, 6.
    EXPECT_GT(otherFillings, 100);
}

TEST(SumGrid, TheGameChoosesTheLastBlankOfARowThenOfAColumnThenTheFirst) {
    const Numbers solution{{{1, 2, 3}, {4, 5, 6}, {7, 8, 9}}};
    // A 0 is a blank. In the first grid the only blank of row 2 goes before the only blank of
    // column 0; in the third every row and column has two blanks, so the first one in reading
    // order is taken.
    const std::pair<Numbers, std::optional<Cell>> rows[] = {
        {{{{0, 0, 3}, {4, 5, 6}, {7, 8, 0}}}, Cell{2, 2}},
        {{{{0, 0, 3}, {0, 5, 0}, {7, 8, 9}}}, Cell{0, 1}},
        {{{{1, 0, 0}, {0, 5, 0}, {0, 0, 9}}}, Cell{0, 1}},
        {{{{0, 0, 3}, {0, 0, 0}, {7, 8, 9}}}, Cell{1, 2}},
        {solution, std::nullopt},
    };
    for (const auto& [shown, chosen] : rows) EXPECT_EQ(Grid(solution, shown).nextBlank(), chosen);
}

} // namespace
