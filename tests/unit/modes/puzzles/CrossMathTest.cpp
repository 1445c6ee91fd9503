/*
 * Generates crossmath grids and reads them back as plain text, so that their sums are judged
 * without trusting the puzzle's own list of them. linesOf collects the runs of neighbouring cells,
 * isTrue works each one out, and solve fills the blanks in the order the puzzle gives. Further
 * tests pin down how a sum is completed from known numbers and which blank comes next.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <regex>
#include <set>

#include "base/Lists.h"
#include "modes/puzzles/crossmath/Puzzle.h"
#include "stage/scene/World.h"

using namespace abacoro::puzzles::crossmath;

namespace {

// Whatever stands side by side in a row or column, as a child would read it, whether it is meant as a sum or not.
std::vector<std::string> linesOf(const Puzzle& puzzle) {
    std::vector<std::string> lines;
    for (const Place step : {Place{0, 1}, Place{1, 0}})
        for (const auto& [first, symbol] : puzzle.cells) {
            // A cell with a neighbour before it lies inside a run that is read from its first
            // cell.
            if (puzzle.cells.contains({first.row - step.row, first.column - step.column})) continue;
            std::string line;
            for (Place at = first; puzzle.cells.contains(at); at = {at.row + step.row, at.column + step.column})
                line += puzzle.cells.at(at) + " ";
            // A cell of a column with nothing beside it is a run of one when read across, and is
            // no line.
            if (line != symbol + " ") lines.push_back(line);
        }
    return lines;
}

// The whole line must match, with numbers from 1 to 99 and no leading zeros. Sign and second
// number are joined before they are read, so "12 - 5 = 7 " becomes 12 + (-5) == 7 and one addition
// serves both signs.
bool isTrue(const std::string& line) {
    static const std::regex sum("([1-9][0-9]?) ([-+]) ([1-9][0-9]?) = ([1-9][0-9]?) ");
    std::smatch part;
    return std::regex_match(line, part, sum) &&
           std::stoi(part[1]) + std::stoi(part.str(2) + part.str(3)) == std::stoi(part[4]);
}

// Each blank is alone in a sum from the start, so no other number than its own makes the sums true.
void solve(Puzzle puzzle) {
    for (const Span& sum : puzzle.sums) ASSERT_GE(puzzle.openBlanks(sum), 1);
    // A child may tap any blank first, so each needs a sum in which it is the only open one before
    // anything is filled.
    for (const auto& [tappedAhead, answer] : puzzle.blanks) ASSERT_EQ(puzzle.openBlanks(puzzle.sumFor(tappedAhead)), 1);
    for (auto blank = puzzle.blankAfter(std::nullopt); blank; blank = puzzle.blankAfter(blank)) {
        ASSERT_TRUE(abacoro::has(puzzle.sumFor(*blank), *blank));
        ASSERT_EQ(puzzle.openBlanks(puzzle.sumFor(*blank)), 1);
        const int answer = puzzle.numberAt(*blank);
        const std::vector<int> options = optionsFor(answer, 4);
        ASSERT_EQ(std::set(options.begin(), options.end()).size(), 4u);
        ASSERT_EQ(std::ranges::count(options, answer), 1);
        ASSERT_GE(std::ranges::min(options), 1);
        ASSERT_LE(std::ranges::max(options), answer <= 50 ? 50 : 100);
        // The mark has to be set before the loop asks for the next blank, which depends on the
        // answers so far. The puzzle is a copy, so the caller's stays unanswered.
        puzzle.blanks[*blank] = Answer::Right;
    }
    for (const Span& sum : puzzle.sums) ASSERT_EQ(puzzle.openBlanks(sum), 0);
}

TEST(CrossMath, EveryLineIsTrueAndEveryBlankFollowsFromOne) {
    const struct {
        Size size;
        int rows;
        std::size_t mostSums;
        double usualSums;
    } rows[] = {{Size::Small, 5, 4, 3.8}, {Size::Large, 7, 6, 5.2}};
    constexpr unsigned Seeds = 3000;
    for (const auto& row : rows) {
        // One filler serves all seeds of a size, so anything it remembers from earlier grids would
        // show in the average below.
        Filler filler;
        std::vector<std::size_t> counts;
        double all = 0;
        for (unsigned seed = 1; seed <= Seeds; ++seed) {
            SCOPED_TRACE(std::to_string(row.rows) + " rows, seed " + std::to_string(seed));
            stage::world().seed(seed);
            const Puzzle puzzle = GenerateGridBlocks(row.size, filler);
            ASSERT_TRUE(puzzle.cells.contains({0, 0}));
            for (const auto& [place, symbol] : puzzle.cells) ASSERT_LT(std::max(place.row, place.column), row.rows);
            const std::vector<std::string> lines = linesOf(puzzle);
            // More lines than sums would mean that cells of different sums touch and read as a
            // line nobody planned.
            ASSERT_EQ(lines.size(), puzzle.sums.size());
            for (const std::string& line : lines) ASSERT_TRUE(isTrue(line)) << line;
            ASSERT_NO_FATAL_FAILURE(solve(puzzle));
            counts.push_back(lines.size());
            all += double(lines.size());
        }
        EXPECT_EQ(std::ranges::max(counts), row.mostSums);
        EXPECT_GT(all / Seeds, row.usualSums); // grids do not thin out in a long visit
    }
}

TEST(CrossMath, KnownNumbersStayOrThereIsNoSum) {
    const struct {
        char sign;
        // A 0 in known is a place still to be found. A sum of 1 has no solution because both parts
        // are at least 1, and {12, 5, 9} has none because known numbers are not altered.
        Numbers known, found; // nothing is found where all are 0
    } rows[] = {{'+', {12, 7, 0}, {12, 7, 19}},
                {'+', {48, 60, 0}, {}},
                {'+', {0, 0, 2}, {1, 1, 2}},
                {'+', {0, 0, 1}, {}},
                {'+', {50, 0, 0}, {}},
                {'+', {12, 5, 9}, {}},
                {'+', {0, 5, 5}, {}},
                {'-', {1, 0, 0}, {}},
                {'-', {2, 0, 0}, {2, 1, 1}},
                {'-', {7, 12, 0}, {}},
                {'-', {0, 40, 45}, {85, 40, 45}},
                {'-', {0, 50, 0}, {}},
                {'-', {0, 0, 50}, {}},
                {'-', {9, 0, 4}, {9, 5, 4}}};
    for (const auto& row : rows) {
        Filler filler;
        // The filler alternates between the signs, so each row starts with a new one and uses up
        // the addition if it wants to take away.
        if (row.sign == '-') filler.GenerateQuestions({}); // the first sum adds, the second takes away
        const std::optional<Equation> equation = filler.GenerateQuestions(row.known);
        EXPECT_EQ(equation ? equation->numbers : Numbers{}, row.found) << testing::PrintToString(row.known);
    }
}

TEST(CrossMath, BlanksThatWereAnsweredWrongAreAskedLast) {
    Puzzle puzzle;
    puzzle.blanks = {{{0, 0}, Answer::Wrong}, {{0, 4}, Answer::None}, {{2, 0}, Answer::Right}, {{4, 2}, Answer::None}};
    Place last{2, 0};
    // From {2, 0} the search goes on to {4, 2}, wraps round to the unanswered {0, 4}, and only
    // then returns to {0, 0}, which was answered wrong.
    for (const Place expected : {Place{4, 2}, Place{0, 4}, Place{0, 0}}) {
        ASSERT_EQ(puzzle.blankAfter(last), expected);
        puzzle.blanks[last = expected] = Answer::Right;
    }
    EXPECT_TRUE(puzzle.isComplete());
}

} // namespace
