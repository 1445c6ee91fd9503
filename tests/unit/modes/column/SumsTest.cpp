/*
 * Checks the generators of written additions with a carry and subtractions with a borrow. One test
 * draws 30000 questions per game, does the sum again from the digits in the cells and counts the
 * different pairs. The other replaces chance by a constant, to tell fixed questions from drawn
 * ones.
 */
#include "modes/column/sums/Questions.h"

#include <gtest/gtest.h>

#include <random>
#include <set>

using namespace abacoro::column;

namespace {

using Pair = std::pair<int, int>;

// Adding needs ones that reach ten (45 pairs) and tens that add up to at most 8 (28 pairs).
// Subtracting needs a smaller upper one, neither being zero (36 pairs), and tens at least 2 apart
// (28 pairs).
const struct {
    const QuestionGenerator& generator;
    std::vector<Pair> tutorial;
    Pair fallback;
    std::size_t different; // pairs of ones times pairs of tens that fit
    int leastResult, mostResult;
} Games[] = {
    {AddQuestionGenerator, {{26, 17}, {37, 29}}, {34, 28}, 45 * 28, 30, 98},
    {SubQuestionGenerator, {{33, 14}, {56, 28}}, {33, 14}, 36 * 28, 12, 79},
};

int numberAt(const ColumnSum& sum, Cell tens, Cell ones) { return 10 * sum.digitAt(tens) + sum.digitAt(ones); }

TEST(ColumnQuestions, WhatIsWrittenIsTrueAndEveryFittingQuestionComes) {
    for (const auto& game : Games) {
        std::mt19937 dice;
        const auto chance = [&](int least, int most) { return std::uniform_int_distribution(least, most)(dice); };
        std::set<Pair> seen;
        for (int i = 0; i < 30000; ++i) {
            const ColumnSum sum = game.generator.GetQuestionByLevel(i % 7 - 1, i % 3, chance);
            seen.emplace(sum.top, sum.bottom);
            const int result = numberAt(sum, Cell::ResultTens, Cell::ResultOnes);
            ASSERT_EQ(result, sum.borrows ? sum.top - sum.bottom : sum.top + sum.bottom);
            ASSERT_TRUE(result >= game.leastResult && result <= game.mostResult) << result;
            for (const ColumnSum::Step& step : sum.steps) ASSERT_TRUE(step.digit >= 0 && step.digit <= 9);
            if (sum.borrows) {
                ASSERT_LT(sum.top % 10, sum.bottom % 10);
                // For 33 - 14 the cells hold 2 above the tens and 13 over the ones: 20 + 13 = 33.
                ASSERT_EQ(10 * sum.digitAt(Cell::AboveTens) + numberAt(sum, Cell::BorrowedTen, Cell::OldOnes), sum.top);
            } else {
                ASSERT_EQ(sum.digitAt(Cell::AboveTens), 1);
                ASSERT_EQ(numberAt(sum, Cell::AboveTens, Cell::ResultOnes), sum.top % 10 + sum.bottom % 10);
            }
        }
        EXPECT_EQ(seen.size(), game.different);
    }
}

TEST(ColumnQuestions, OnlyTheFirstLevelIsFixedAndBadLuckEnds) {
    for (const auto& game : Games) {
        const auto asked = [&](int level, int index) {
            // With 10 as the only number ever drawn, the generator must still return, and with its
            // fallback.
            const ColumnSum sum = game.generator.GetQuestionByLevel(level, index, [](int, int) { return 10; });
            return Pair{sum.top, sum.bottom};
        };
        EXPECT_EQ(asked(1, 0), game.tutorial[0]);
        EXPECT_EQ(asked(1, 1), game.tutorial[1]);
        for (const auto& [level, index] : {Pair{1, 2}, {1, -1}, {0, 1}, {2, 1}})
            EXPECT_EQ(asked(level, index), game.fallback);
    }
}

} // namespace
