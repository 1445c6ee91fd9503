/*
 * Draws thousands of practice sheets and plays each to its end, checking that the equations are
 * true, that the strip offers the number the next row needs, and that the numbers fill their range
 * exactly. checkRows looks at a fresh sheet; solve then answers its six rows and changes it, so it
 * has to come last. Spans gather the smallest and largest numbers over the levels and seeds of a
 * case and are compared once its last sheet is done.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "modes/practice/board/Sheet.h"
#include "stage/scene/World.h"

using namespace abacoro::practice;

namespace {

struct Span {
    // An empty span stands the wrong way round, so the first number taken becomes both ends: 5
    // gives min(1000, 5) and max(0, 5).
    int least = 1000, most = 0;
    void take(int number) { least = std::min(least, number), most = std::max(most, number); }
    friend bool operator==(const Span&, const Span&) = default;
    friend std::ostream& operator<<(std::ostream& out, Span span) { return out << span.least << " to " << span.most; }
};

struct Case {
    char sign;
    bool hasTwoDigits;
    const char* range;
    Span operands, results, strip;
};

void checkRows(const Sheet& sheet, const Case& c, Level level) {
    std::set<std::string> equations;
    std::set<int> results;
    std::multiset<int> places;
    for (const EquationDetail& row : sheet.rows()) {
        const int a = row.number(1), b = row.number(2), result = row.number(3);
        EXPECT_EQ(result, c.sign == '+' ? a + b : a - b);
        if (c.hasTwoDigits) {
            // The tens must come out by themselves, which rules out carrying and borrowing: 23 +
            // 14 = 37 passes with 3 = 2 + 1, while 27 + 14 = 41 would fail with 4 against 3.
            EXPECT_EQ(result / 10, c.sign == '+' ? a / 10 + b / 10 : a / 10 - b / 10) << row.text();
        }
        equations.insert(row.text());
        results.insert(result);
        places.insert(row.hiddenPlace);
    }
    // Small ranges have too few results for six different ones: adding within 1-5 gives only 2, 3
    // and 4. There it is enough that the equations differ.
    EXPECT_EQ(c.hasTwoDigits ? results.size() : equations.size(), 6u);
    const std::multiset<int> mixed{1, 1, 2, 2, 3, 3}, resultsOnly{3, 3, 3, 3, 3, 3};
    EXPECT_EQ(places, level == Level::Advance ? mixed : resultsOnly);
}

// Beginners have to go from the top; the others are played from the bottom.
void solve(Sheet& sheet, Level level, Span& offered) {
    for (int step = 0; step < 6; ++step) {
        const int row = level == Level::Beginner ? step : 5 - step, number = sheet.row(row).hidden();
        ASSERT_FALSE(sheet.isSolved());
        ASSERT_EQ(sheet.strip().size(), 7u);
        ASSERT_GE(std::ranges::count(sheet.strip(), number), 1) << sheet.row(row).text();
        for (const int piece : sheet.strip()) offered.take(piece);
        // The last row is refused while a beginner is still above it. On row 5 itself the same
        // answer would be right, so the check stops before it.
        if (level == Level::Beginner && row < 5) {
            ASSERT_EQ(sheet.answer(5, sheet.row(5).hidden()), Sheet::Verdict::NotAsked);
        }
        // A wrong answer must leave the row open for the right one, and the right one must close
        // it.
        ASSERT_EQ(sheet.answer(row, number + 1), Sheet::Verdict::Wrong);
        ASSERT_EQ(sheet.answer(row, number), Sheet::Verdict::Right);
        ASSERT_EQ(sheet.answer(row, number), Sheet::Verdict::NotAsked);
    }
    EXPECT_TRUE(sheet.isSolved());
}

TEST(PracticeSheet, IsTrueFillsItsRangeAndCanAlwaysBeSolved) {
    const Case cases[] = {
        {'+', false, "1-5", {1, 3}, {2, 4}, {1, 9}},      {'-', false, "1-5", {1, 4}, {1, 3}, {1, 9}},
        {'+', false, "1-10", {1, 8}, {2, 9}, {1, 9}},     {'-', false, "1-10", {1, 9}, {1, 8}, {1, 9}},
        {'+', false, "1-20", {1, 18}, {2, 19}, {1, 19}},  {'-', false, "1-20", {1, 19}, {1, 18}, {1, 19}},
        {'+', false, "1-50", {1, 48}, {2, 49}, {1, 49}},  {'-', false, "1-50", {1, 49}, {1, 48}, {1, 49}},
        {'+', false, "damaged", {1, 8}, {2, 9}, {1, 9}},  {'+', true, "1-5", {10, 39}, {20, 50}, {10, 50}},
        {'-', true, "1-5", {10, 29}, {10, 19}, {10, 50}},
    };
    for (const Case& c : cases) {
        Span operands, results, offered;
        for (const Level level : {Level::Beginner, Level::Intermediate, Level::Advance})
            for (unsigned seed = 0; seed < 1000 && !HasFailure(); ++seed) {
                stage::world().seed(seed);
                Sheet sheet({c.sign, level, c.hasTwoDigits, c.range});
                checkRows(sheet, c, level);
                for (const EquationDetail& row : sheet.rows()) {
                    operands.take(row.first);
                    operands.take(row.second);
                    results.take(row.result());
                }
                sheet.leadWithFirstAnswer();
                EXPECT_EQ(sheet.strip().front(), sheet.row(0).hidden());
                solve(sheet, level, offered);
            }
        SCOPED_TRACE(std::string(1, c.sign) + " " + (c.hasTwoDigits ? "two digits" : c.range));
        // Equality fails for a number outside the range and also for an end of the range that no
        // sheet reached.
        ASSERT_EQ(operands, c.operands);
        ASSERT_EQ(results, c.results);
        ASSERT_EQ(offered, c.strip);
    }
}

} // namespace
