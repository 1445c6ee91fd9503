/*
 * Draws pyramids and their answer buttons from 4000 seeds at each of four levels. The upper six
 * values are recomputed from the lower four, and the sum asked for in each step then goes through
 * the check of its buttons. Values, tops and button places are gathered over the seeds, so the
 * ends of the ranges must really occur.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "modes/column/pyramid/Pyramid.h"
#include "stage/scene/World.h"

using namespace abacoro::column::pyramid;

namespace {

void checkOptions(int sum, std::size_t count, std::set<std::ptrdiff_t>& placesOfSum) {
    const std::vector<int> options = GenerateAnswerOptions(sum, count);
    ASSERT_EQ(std::set(options.begin(), options.end()).size(), count);
    ASSERT_EQ(std::ranges::count(options, sum), 1);
    // A sum of 5 allows options from 1 to 9, a sum of 30 from 10 to 50.
    ASSERT_GE(std::ranges::min(options), std::max(1, sum - 20));
    ASSERT_LE(std::ranges::max(options), sum < 10 ? 9 : sum + 20);
    placesOfSum.insert(std::ranges::find(options, sum) - options.begin());
}

TEST(Pyramid, EverySumIsTrueAndOffered) {
    const struct {
        int level;
        std::size_t buttons, largestGiven;
        int lowestTop, highestTop;
    } rows[] = {{1, 4, 5, 16, 32}, {3, 9, 5, 16, 32}, {4, 4, 9, 16, 64}, {500, 1, 9, 16, 64}};
    // The top is a + 3b + 3c + d. With four different values from 1 to 5 it is least for 3, 1, 2,
    // 4, giving 16, and greatest for 3, 5, 4, 2, giving 32.
    for (const auto& row : rows) {
        SCOPED_TRACE("level " + std::to_string(row.level));
        std::set<int> given, tops;
        std::set<std::ptrdiff_t> placesOfSum;
        for (unsigned seed = 1; seed <= 4000; ++seed) {
            stage::world().seed(seed);
            const PyramidValues v = GeneratePyramidValues(row.level);
            ASSERT_EQ(std::set(v.begin(), v.begin() + 4).size(), 4u);
            ASSERT_EQ(
                v, (PyramidValues{v[0], v[1], v[2], v[3], v[0] + v[1], v[1] + v[2], v[2] + v[3], v[0] + 2 * v[1] + v[2],
                                  v[1] + 2 * v[2] + v[3], v[0] + 3 * v[1] + 3 * v[2] + v[3]}));
            given.insert(v.begin(), v.begin() + 4);
            tops.insert(v.back());
            for (const Step& step : Steps)
                ASSERT_NO_FATAL_FAILURE(checkOptions(v[step.asked], row.buttons, placesOfSum));
        }
        EXPECT_EQ(given.size(), row.largestGiven);
        EXPECT_EQ(*tops.begin(), row.lowestTop);
        EXPECT_EQ(*tops.rbegin(), row.highestTop);
        EXPECT_EQ(placesOfSum.size(), row.buttons) << "the sum comes on every button";
    }
}

} // namespace
