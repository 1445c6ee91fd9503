/*
 * Checks the rules of the fishing game without a scene: which fish are right, from which side they
 * come, and which trick the dolphin may show. A Questions object keeps the current question
 * between calls, so GetCurrentQuestion comes before fish are asked for. Results that depend on
 * chance are gathered over many draws.
 */
#include <gtest/gtest.h>

#include <set>

#include "modes/racefishshop/fishing/Rules.h"

using namespace abacoro::racefishshop::fishing;

namespace {

TEST(Fishing, AmongFourFishOneIsRightAndTwoComeFromEachSide) {
    for (const char* range : {"1-5", "1-10", "1-20", "1-50"})
        for (const int completed : {0, 7, 30, 200}) {
            Questions questions;
            for (int asked = 0; asked < 60; ++asked) {
                questions.GetCurrentQuestion(range, completed + asked);
                // Fish are counted in fours from the moment the question is set, so the groups
                // here must start with it and leave no remainder.
                for (int four = 0; four < 5; ++four) {
                    int right = 0, fromRight = 0;
                    for (int i = 0; i < 4; ++i) {
                        const Questions::Carrier fish = questions.nextFish();
                        ASSERT_GE(fish.number, 1);
                        ASSERT_EQ(questions.isRight(fish.number), fish.number == questions.equation().result());
                        right += questions.isRight(fish.number);
                        fromRight += fish.fromRight;
                    }
                    ASSERT_GE(right, 1) << range; // more, if the next result is the same
                    ASSERT_EQ(fromRight, 2);
                }
            }
        }
}

TEST(Fishing, AnyFishWillDoInTheFunLevelAndNoneUntilTheNextQuestion) {
    Questions questions;
    questions.GetCurrentQuestion("1-10", 0);
    questions.setFunLevel(true);
    EXPECT_TRUE(questions.isRight(77));
    // Leaving the fun level does not bring the old question back: until another is asked for, even
    // its result counts as wrong.
    questions.setFunLevel(false);
    for (int i = 0; i < 40; ++i) {
        const int number = questions.nextFish().number;
        EXPECT_GE(number, 1);
        EXPECT_FALSE(questions.isRight(number));
    }
}

TEST(Fishing, TheDolphinShowsATrickThatThereIsRoomFor) {
    using enum DolphinState;
    // The way left follows from x and the direction: 718 + x when swimming left, as 300 gives
    // 1018, and 718 - x when swimming right, as 200 gives 518.
    const struct {
        bool swimsLeft;
        float x, wayLeft;
        std::set<DolphinState> tricks;
    } rows[] = {{true, 300, 1018, {LowJump, Dance}},
                {true, 170, 888, {Dance}},
                {true, 450, 1168, {LowJump}},
                {true, 0, 718, {Rotate1, Rotate2}},
                {true, -640, 78, {Rotate2}},
                {false, -200, 918, {LowJump}},
                {false, -400, 1118, {Rotate1, Rotate2}},
                {false, 200, 518, {Rotate1, Rotate2}}};
    for (const auto& row : rows) {
        std::set<DolphinState> seen;
        for (int i = 0; i < 60; ++i) seen.insert(chooseTrick(row.swimsLeft, row.x, row.wayLeft, 1136));
        // Comparing whole sets catches a trick that has no room as well as one that is not chosen
        // in sixty draws.
        EXPECT_EQ(seen, row.tricks) << row.x;
    }
}

} // namespace
