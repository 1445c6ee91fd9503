/*
 * Checks the rules for counting things and for comparing two numbers. The counting tests look at
 * how the largest count grows with the tasks solved, and at the draws of counts, options and
 * kinds. The comparing tests look at the pairs drawn, then at the sign as shown and the words as
 * spoken, whose order depends on the language.
 */
#include <gtest/gtest.h>

#include <set>

#include "content/sound/SpokenComparison.h"
#include "core/drag/Numbers.h"
#include "core/drag/ThingKinds.h"
#include "modes/counting/numbers/Rules.h"
#include "stage/device/Resources.h"
#include "stage/scene/World.h"

using namespace abacoro;
using namespace abacoro::counting;

namespace {

// Neighbouring rows stand on both sides of a step: with "1-10" nine solved tasks still mean 5
// things, the tenth brings 10. Even "1-50" ends at 20 things.
constexpr struct {
    const char* range;
    int solved, most;
} Stages[] = {{"1-5", 99, 5},   {"1-10", 9, 5},   {"1-10", 10, 10}, {"1-20", 4, 5},  {"1-20", 5, 8},
              {"1-50", 14, 12}, {"1-50", 15, 15}, {"1-20", 20, 20}, {"1-50", 99, 20}};

TEST(CountingRules, AskEveryCountOfAStageButNoneTwiceInARow) {
    for (const auto& [range, solved, most] : Stages) {
        SCOPED_TRACE(std::string(range) + " after " + std::to_string(solved));
        ASSERT_EQ(mostThings(range, solved), most);
        world().seed(unsigned(solved));
        std::set<int> counts, offered;
        // Zero is no possible count, so the first draw is free. The exchange hands back the count
        // before and stores the new one for the next round.
        for (int i = 0, before = 0; i < 1000; ++i) {
            const int count = drawCount(most, before);
            ASSERT_NE(count, std::exchange(before, count));
            const std::vector<int> options = drag::drawOptions(count, most);
            ASSERT_EQ(options.front(), count);
            ASSERT_EQ(std::set(options.begin(), options.end()).size(), 3u);
            counts.insert(count);
            offered.insert(options.begin(), options.end());
        }
        // Equal sets mean that no option lies outside the counts that are really asked, 1 to the
        // stage's largest.
        EXPECT_EQ(counts, offered);
        EXPECT_EQ(std::tuple(*counts.begin(), *counts.rbegin(), int(counts.size())), std::tuple(1, most, most));
    }
}

TEST(CountingRules, ShowAllFiveKindsBeforeOneComesAgain) {
    // Five draws empty the pool, so each pass must hold the five kinds whatever their order. One
    // missing kind would mean that another came twice.
    VariantPool pool;
    for (int pass = 0; pass < 20; ++pass)
        EXPECT_EQ((std::set{pool.draw(), pool.draw(), pool.draw(), pool.draw(), pool.draw()}),
                  (std::set{1, 2, 3, 4, 5}));
}

TEST(ComparingRules, BeginWithTheLargerNumberAndThenAskAnyTwo) {
    for (const int most : {5, 8, 20})
        for (const bool hasPlayed : {false, true}) {
            world().seed(unsigned(most));
            std::set<std::pair<int, int>> asked;
            for (int i = 0; i < 8000; ++i) {
                const auto [first, second] = NumberPair::draw(most, hasPlayed);
                ASSERT_TRUE(first >= 1 && first <= most && second >= 1 && second <= most);
                ASSERT_TRUE(hasPlayed || first > second);
                asked.emplace(first, second);
            }
            // Before the first play equal numbers are excluded and the larger leads: up to 5 that
            // leaves 5 * 4 / 2 = 10 pairs. Later the full 5 * 5 = 25 are possible.
            EXPECT_EQ(int(asked.size()), hasPlayed ? most * most : most * (most - 1) / 2);
        }
}

TEST(ComparingRules, AreTrueAsTheyAreSeenAndSpokenInTheOrderOfTheLanguage) {
    const struct {
        NumberPair numbers;
        const char* language;
        const char* seen;
        std::vector<std::string> words;
    } rows[] = {{{7, 3}, "EN", ">", {"Seven", "is greater than", "Three"}},
                {{3, 7}, "EN", "<", {"Three", "is less than", "Seven"}},
                {{7, 3}, "AR", "<", {"Seven", "is greater than", "Three"}},
                {{3, 7}, "AR", ">", {"Three", "is less than", "Seven"}},
                {{4, 4}, "AR", "=", {"Four", "is equal to", "Four"}},
                {{7, 3}, "HI", ">", {"Seven", "Three", "is greater than"}},
                {{3, 7}, "TR", "<", {"Three", "Seven", "is less than"}},
                {{7, 3}, "MR", ">", {"Three", "than", "Seven", "is greater"}},
                {{3, 7}, "MR", "<", {"Seven", "than", "Three", "is less"}},
                {{4, 4}, "MR", "=", {"Four", "Four", "is equal to"}}};
    ASSERT_TRUE(Resources::open()); // the list of languages knows their order
    for (const auto& row : rows) {
        // Only the drawn sign is mirrored for Arabic. The words for 7 and 3 are the same as in
        // English.
        EXPECT_EQ(shapeOf(row.numbers.sign(), std::string_view(row.language) == "AR"), row.seen) << row.language;
        EXPECT_EQ(abacoro::spokenComparison(row.numbers.first, row.numbers.second, row.language), row.words)
            << row.language;
    }
    EXPECT_GT(abacoro::pauseAfter(abacoro::spokenComparison(10, 3, "TR"), 0), 0) << "or it is heard as thirteen";
    // Here "than" comes between the two numbers, so they cannot run together and need no pause.
    EXPECT_EQ(abacoro::pauseAfter(abacoro::spokenComparison(10, 3, "MR"), 0), 0);
}

} // namespace
