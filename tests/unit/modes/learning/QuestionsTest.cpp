/*
 * Checks how additions and subtractions are drawn for a learner. The range and the number of
 * solved tasks set how large the numbers get, which the first test samples with a new object for
 * each question. The next two keep one object over many draws, because they are about what it
 * remembers. The last checks the shuffling of the answer slots.
 */
#include <gtest/gtest.h>

#include <set>

#include "core/drag/Numbers.h"
#include "modes/learning/Questions.h"
#include "stage/scene/World.h"

using namespace abacoro;
using stage::world;
using namespace abacoro::learning;

namespace {

struct Case {
    char sign;
    int largest;
    const char* range;
    int solved, most;
};

TEST(Questions, GrowWithTheChildAndStayInTheirRange) {
    const Case cases[] = {{'+', 50, "1-5", 99, 5},   {'+', 50, "1-10", 9, 5},   {'+', 50, "1-10", 10, 10},
                          {'+', 50, "1-20", 4, 5},   {'+', 50, "1-20", 5, 8},   {'+', 50, "1-50", 10, 12},
                          {'+', 50, "1-50", 19, 15}, {'+', 50, "1-20", 20, 20}, {'+', 50, "1-50", 20, 50},
                          {'+', 20, "1-50", 25, 20}, {'-', 50, "1-10", 0, 5},   {'-', 50, "1-50", 20, 50},
                          {'-', 20, "1-50", 30, 20}};
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.range) + " after " + std::to_string(c.solved));
        // Seeding for each case keeps its draws independent of the rows before it.
        world().seed(7);
        int seen = 0;
        for (int i = 0; i < 2000; ++i) {
            // A new object has no earlier question or pool that could influence the draw.
            Questions questions(c.sign, c.largest, false);
            questions.draw(c.range, c.solved);
            const auto& [a, b, sign] = questions.equation();
            const int result = questions.equation().result();
            ASSERT_EQ(result, c.sign == '+' ? a + b : a - b);
            ASSERT_TRUE(a >= 1 && b >= 1 && result >= 1 && a <= c.most && b <= c.most);
            ASSERT_LE(result, c.most + 1) << "two equal largest numbers give one more";
            const std::set<int> options(questions.options().begin(), questions.options().end());
            ASSERT_EQ(options.size(), 3u);
            ASSERT_EQ(questions.options()[0], result);
            seen = std::max({seen, a, b});
        }
        // One below the largest is enough, because the other number of an addition is at least 1.
        EXPECT_GE(seen, c.most - 1) << "the whole range is used";
    }
}

TEST(Questions, SubtractionsComeBackOnlyAfterAllOthers) {
    Questions questions('-', 50, true);
    std::set<std::string> asked;
    for (int i = 0; i < 10; ++i) {
        questions.draw("1-20", 0);
        asked.insert(questions.equation().text());
    }
    // Five numbers give 5 * 4 / 2 = 10 subtractions with a result above zero. Ten draws must bring
    // each of them once.
    EXPECT_EQ(asked.size(), 10u) << "the ten pairs up to five";
    // This leaves a pool begun at ten solved tasks, which the draws at twenty must not go on
    // using.
    questions.draw("1-20", 10);
    int largest = 0;
    for (int i = 0; i < 60; ++i) {
        questions.draw("1-20", 20);
        largest = std::max(largest, questions.equation().first);
    }
    EXPECT_GT(largest, 12) << "a pool of the stage before is thrown away when the widest begins";
}

TEST(Questions, NoneComesTwiceInARow) {
    for (const char sign : {'+', '-'}) {
        Questions questions(sign, 50, false);
        for (int i = 0; i < 2000; ++i) {
            // A copy is needed here: a reference would show the new question after the draw.
            const Equation before = questions.equation();
            questions.draw("1-5", i);
            ASSERT_FALSE(questions.equation() == before);
        }
    }
}

TEST(Questions, AnAnswerDrawnFirstDoesNotStayInOnePlace) {
    std::set<std::vector<int>> orders;
    for (int i = 0; i < 200; ++i) {
        std::vector<int> slots{0, 1, 2};
        drag::shuffleSlots(slots);
        EXPECT_NE(slots[2], 2);
        orders.insert(slots);
    }
    // Three slots have 6 orders. Two of them leave slot 2 in its place, and the other 4 must turn
    // up.
    EXPECT_EQ(orders.size(), 4u);
}

} // namespace
