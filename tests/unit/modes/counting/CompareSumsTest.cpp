/*
 * Checks rows in which two sums are compared by a sign. The first test draws rows for each choice
 * of difficulty, tests the sign against the sums and counts how often each combination of signs
 * comes. The second spawns a row in both directions of reading and measures where the larger sum
 * stands and which way the mouth opens.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "content/locale/ArabicLanguageController.h"
#include "modes/counting/sums/CompareRow.h"
#include "stage/device/Delivery.h"
#include "stage/device/Resources.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"

using namespace abacoro;
using namespace abacoro::counting::sums;

namespace {

TEST(CompareSums, EverySignIsTrueAndAsLikelyAsTheOthers) {
    const struct {
        const char* choice;
        int least, most;
    } bands[] = {{"Easy", 2, 20}, {"", 2, 20}, {"medium", 2, 20}, {"Medium", 21, 50}, {"Hard", 51, 100}};
    // The choice is matched by exact spelling: "medium" and an empty choice both get the band of
    // "Easy", 2 to 20.
    for (const auto& band : bands) {
        SCOPED_TRACE(band.choice);
        std::set<int> sums;
        std::map<std::string, int> pairsOfSigns;
        for (unsigned seed = 1; seed <= 4500; ++seed) {
            world().seed(seed);
            std::string signs;
            for (const CompareRowData& row : GenerateRows(bandOf(band.choice))) {
                ASSERT_GE(std::min({row.left.first, row.left.second, row.right.first, row.right.second}), 1);
                const int left = row.left.first + row.left.second, right = row.right.first + row.right.second;
                signs += GetOperatorSymbol(row.CorrectOperator());
                ASSERT_EQ(signs.back(), left > right ? '>' : left < right ? '<' : '=');
                sums.insert({left, right});
            }
            ++pairsOfSigns[signs];
        }
        EXPECT_EQ(*sums.begin(), band.least);
        EXPECT_EQ(*sums.rbegin(), band.most);
        EXPECT_EQ(pairsOfSigns.size(), 9u);
        // Two rows with three signs each give 3 * 3 = 9 combinations, so 4500 seeds bring about
        // 500 of each. The margin of 90 is about four standard deviations.
        for (const auto& [signs, count] : pairsOfSigns) EXPECT_NEAR(count, 500, 90) << signs;
    }
}

// Measured on the canvas, as a child sees it.
TEST(CompareSums, TheMouthOpensTowardsTheLargerSumInBothDirectionsOfReading) {
    ASSERT_TRUE(Resources::open());
    ASSERT_TRUE(Resources::openPack("mode_compareaddition", Delivery::shipped("mode_compareaddition")));
    const struct {
        bool rightToLeft;
        CompareRowData data;
        const char *larger, *written;
        bool standsOnTheLeft;
    } rows[] = {{false, {{12, 5}, {3, 4}}, "Left", "12+5", true},
                {false, {{3, 4}, {12, 5}}, "Right", "12+5", false},
                {true, {{12, 5}, {3, 4}}, "Left", "5+12", false},
                {true, {{3, 4}, {12, 5}}, "Right", "5+12", true}};
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.larger) + (row.rightToLeft ? ", mirrored" : ""));
        // Set before the row is spawned and written, so that both happen in the direction under
        // test.
        ArabicLanguageController::IsArabicLanguage = row.rightToLeft;
        Node& node = *spawn("Templates/CompareSums/Row", world().canvas());
        node.need<CompareRow>().write(row.data);
        const Text& text = node.need(row.larger).need<Text>("Expression/Text");
        EXPECT_EQ(text.text(), row.written);
        // Mirrored, the node named "Left" stands on the right: 12+5 against 3+4 puts "5+12" there.
        EXPECT_EQ(text.node().position().x < 0, row.standsOnTheLeft);
        EXPECT_GT(text.node().toCanvas()({1, 0}).x, text.node().position().x) << "digits are never mirrored";
        const Node& jaw = *node.findDeep("Upper");
        // The jaw's position is its hinge, and the left edge of its own rectangle is the snout.
        // Converting that edge to the canvas includes any mirroring by its parents.
        const float hinge = jaw.position().x, snout = jaw.toCanvas()(Vec2{jaw.rect().x, 0}).x;
        EXPECT_EQ(snout < hinge, row.standsOnTheLeft);
        node.destroy();
    }
    // The flag is static and would carry over into later tests.
    ArabicLanguageController::IsArabicLanguage = false;
}

} // namespace
