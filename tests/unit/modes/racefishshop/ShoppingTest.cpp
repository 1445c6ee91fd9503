#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "modes/racefishshop/shopping/Rules.h"
#include "stage/scene/World.h"

using abacoro::Equation;
using namespace abacoro::racefishshop;
using namespace abacoro::racefishshop::shopping;

namespace {

void checkOptions(const std::vector<int>& options, int right, int end) {
    ASSERT_EQ(std::set(options.begin(), options.end()).size(), 3u);
    ASSERT_EQ(std::ranges::count(options, right), 1);
    for (const int option : options) ASSERT_TRUE(option == right || (option >= 1 && option < end));
}

TEST(Shopping, QuestionsGrowWithTheChild) {
    const struct {
        const char* range;
        int solved, largest;
        std::size_t operators;
    } rows[] = {{"1-5", 0, 5, 1},  {"1-5", 9, 5, 2},   {"1-20", 0, 9, 1},  {"1-50", 1, 9, 1},
                {"1-10", 2, 9, 2}, {"1-10", 3, 10, 2}, {"1-20", 3, 20, 2}, {"1-50", 40, 50, 2}};
    stage::world().chance.seed(1);
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.range) + " after " + std::to_string(row.solved));
        std::set<char> operators;
        int largest = 0;
        for (int round = 0; round < 400; ++round) {
            VendingQuestions questions;
            const Equation q = questions.GetCurrentQuestion(row.range, row.solved);
            ASSERT_GE(std::min({q.first, q.second, q.result()}), 1);
            checkOptions(questions.optionsFor(q.result()), q.result(), row.largest);
            operators.insert(q.sign);
            largest = std::max({largest, q.first, q.result()});
            if (row.solved < 2) {
                ASSERT_FALSE(questions.GetCurrentQuestion(row.range, row.solved + 1) == q);
            }
        }
        EXPECT_EQ(largest, row.largest);
        EXPECT_EQ(operators.size(), row.operators);
        EXPECT_TRUE(operators.contains('+'));
    }
}

TEST(Shopping, TheBillIsPaidExactly) {
    using Parts = std::vector<std::string>;
    Bill bill;
    EXPECT_EQ(bill.add(12), Parts{"12"});
    EXPECT_EQ(bill.add(7), (Parts{"12", "+", "7", "=", "19"}));
    bill.add(4);
    const struct {
        int value;
        bool isTaken, settles;
    } rows[] = {{20, true, false}, {5, false, false}, {1, true, false}, {1, true, false}, {1, true, true}};
    for (const auto& row : rows) {
        EXPECT_EQ(bill.pay(row.value), row.isTaken);
        EXPECT_EQ(bill.isSettled(), row.settles);
    }
}

} // namespace
