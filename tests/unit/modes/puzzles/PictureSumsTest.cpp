/*
 * Works out picture puzzles independently of the game and checks the stock from which their
 * pictures are drawn. For each puzzle, sidesOf evaluates both rows and every step of the worked
 * solution with the puzzle's values, and a line is true if all its sides give one number. The
 * stock test closes and reopens the storage between visits, then writes lists into it by hand.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include <unistd.h>

#include "Aids.h"
#include "modes/puzzles/picturesums/Puzzle.h"
#include "modes/puzzles/picturesums/Stock.h"
#include "stage/device/Storage.h"
#include "stage/scene/World.h"
#include "unit/Logged.h"

using namespace abacoro::puzzles::picturesums;

namespace {

// What each side of each "=" is worth.
std::set<double> sidesOf(const Line& line, const Puzzle& puzzle) {
    std::set<double> sides;
    double side = 0;
    // Terms stand at even places and the signs between them at odd ones, so each term is applied
    // with the sign before it.
    for (std::size_t i = 0; i < line.size(); i += 2) {
        const int thing = thingOf(line[i]);
        const double value = thing < 0 ? std::stoi(line[i]) : puzzle.values.at(std::size_t(thing));
        const std::string sign = i == 0 ? "+" : line[i - 1];
        if (sign == "=") sides.insert(side);
        // Works strictly from left to right; a sign that is none of the three named here divides.
        // Doubles keep 7 / 2 at 3.5, so an uneven division cannot pass as 3.
        side = sign == "=" ? value : sign == "+" ? side + value : sign == "−" ? side - value : side / value;
    }
    sides.insert(side);
    return sides;
}

void check(const Puzzle& puzzle, int least, int most) {
    const auto [x, y] = puzzle.values;
    // One value in the set means that all sides agree, and it must also be the total the puzzle
    // states.
    ASSERT_EQ(sidesOf(termsOf(puzzle, 0), puzzle), std::set<double>{double(puzzle.ansRow1())});
    ASSERT_EQ(sidesOf(termsOf(puzzle, 1), puzzle), std::set<double>{double(puzzle.ansRow2())});
    for (const int total : {puzzle.ansRow1(), puzzle.ansRow2()}) ASSERT_TRUE(total >= least && total <= most) << total;
    const std::set offered(puzzle.optionsList.begin(), puzzle.optionsList.end());
    ASSERT_TRUE(x != y && offered.size() == 3 && offered.contains(x) && offered.contains(y));
    // The third option must lie within 5 of one of the two values: beside 4 and 12 it could be 17
    // but not 18.
    for (const int option : offered) ASSERT_TRUE(option >= 1 && std::min(abs(option - x), abs(option - y)) <= 5);
    const std::vector<Line> steps = workedSolution(puzzle);
    for (const Line& step : steps) ASSERT_EQ(sidesOf(step, puzzle).size(), 1u) << testing::PrintToString(step);
    ASSERT_EQ(steps.back().back(), std::to_string(y));
}

TEST(PictureSums, EveryLineIsTrueAndBothValuesAreOffered) {
    const struct {
        const char* choice;
        int least, most;
    } rows[] = {{"", 1, 20}, {"Easy", 1, 20}, {"Medium", 21, 50}, {"Hard", 51, 100}};
    for (const auto& row : rows) {
        std::set<Line> shapes;
        std::set<std::ptrdiff_t> placesOfFirst;
        for (unsigned seed = 0; seed < 40; ++seed) {
            SCOPED_TRACE(std::string(row.choice) + ", seed " + std::to_string(seed));
            stage::world().seed(seed);
            // Carried through all rounds of a seed, as this is how the generator knows which
            // totals it has used.
            std::vector<int> usedSums;
            std::set<int> earlyTotals;
            for (int round = 0; round < 120; ++round) {
                const Puzzle puzzle = GeneratePuzzleValues(rangeOf(row.choice), usedSums);
                ASSERT_NO_FATAL_FAILURE(check(puzzle, row.least, row.most));
                // The first eight totals of the second row must differ. Later rounds skip the
                // insert, so repeats are allowed there.
                ASSERT_TRUE(round >= 8 || earlyTotals.insert(puzzle.ansRow2()).second);
                shapes.insert(termsOf(puzzle, 1));
                placesOfFirst.insert(std::ranges::find(puzzle.optionsList, puzzle.values[0]) -
                                     puzzle.optionsList.begin());
            }
        }
        EXPECT_EQ(shapes.size(), 5u);
        EXPECT_EQ(placesOfFirst.size(), 3u);
    }
}

TEST(PictureSums, EveryPictureHasItsTurnAcrossRestartsAndADamagedListBeginsAnew) {
    using stage::Storage;
    const OwnFolder folder;
    const std::vector<std::string> names{"a", "b", "c", "d", "e", "f", "g"};
    std::set<std::string> shown;
    for (int visit = 0; visit < 3; ++visit) {
        ASSERT_TRUE(Storage::open(folder));
        for (const std::string& picture : takeFromStock(names)) shown.insert(picture);
        Storage::close();
    }
    // Three visits take two pictures each, and six different ones out of seven show that the stock
    // outlives the closing of the storage.
    EXPECT_EQ(shown.size(), 6u);

    ASSERT_TRUE(Storage::open(folder));
    takeFromStock(names); // one is left, which is too few
    // A valid list is used as it stands, in its own order, so c comes before a.
    Storage::set("SpriteListNames", R"({"spriteNames": ["c", "a"]})");
    EXPECT_EQ(takeFromStock(names), (Pictures{"Objects/c", "Objects/a"}));
    // Among these are text that breaks off, a name that is not among the pictures, and a name
    // listed twice. Each must be reported in the log and still yield two different pictures.
    for (const char* damaged : {"", "[1", R"({"spriteNames":["a","z"]})", R"({"spriteNames":["a","a"]})"}) {
        Storage::set("SpriteListNames", damaged);
        const Pictures pictures = takeFromStock(names);
        EXPECT_NE(pictures[0], pictures[1]);
        EXPECT_TRUE(logged({"SpriteListNames"})) << damaged;
    }
    Storage::close();
}

} // namespace
