#include <gtest/gtest.h>

#include <algorithm>

#include "core/drag/Places.h"

using namespace abacoro;

namespace {

void expectGoodPlaces(int count, Vec2 area, float largest, float smallest, int layouts = 1) {
    for (int layout = 1; layout <= layouts; ++layout) {
        const Places all = placeThings(count, area, largest, layout);
        ASSERT_EQ(all.places.size(), std::size_t(count));
        EXPECT_GE(all.size, smallest) << "a small finger has to hit it";
        EXPECT_LE(all.size, largest);
        for (std::size_t i = 0; i < all.places.size(); ++i) {
            const Vec2 at = all.places[i].at;
            EXPECT_LE(std::abs(at.x) + all.size / 2, area.x / 2 + 0.1f) << i;
            EXPECT_LE(std::abs(at.y) + all.size / 2, area.y / 2 + 0.1f) << i;
            for (std::size_t j = 0; j < i; ++j)
                EXPECT_GE(distance(at, all.places[j].at), all.size) << i << " lies on " << j;
        }
    }
}

constexpr Vec2 Screens[] = {{618, 376}, {618, 588}}; // the paper at 16:9 and at 4:3

TEST(Places, HoldUpToTwentyThingsThatAChildCanTap) {
    for (const Vec2 area : Screens)
        for (int count = 1; count <= 20; ++count) {
            SCOPED_TRACE(std::to_string(count) + " in " + std::to_string(int(area.y)));
            expectGoodPlaces(count, area, 132, count <= 9 ? 100 : 78, 5);
        }
}

TEST(Places, ShowFewThingsLarge) {
    for (const Vec2 area : Screens)
        for (int count = 1; count <= 5; ++count) {
            SCOPED_TRACE(std::to_string(count) + " in " + std::to_string(int(area.y)));
            expectGoodPlaces(count, area, 240, 170, 5);
        }
}

TEST(Places, LieInFiveWaysFromTwoToTen) {
    for (int count = 2; count <= 10; ++count)
        for (int layout = 1; layout <= 5; ++layout)
            for (int other = 1; other < layout; ++other) {
                const Places one = placeThings(count, Screens[0], 240, layout),
                             two = placeThings(count, Screens[0], 240, other);
                const auto isNear = [](const auto& a, const auto& b) { return distance(a.at, b.at) < 30; };
                EXPECT_FALSE(std::ranges::equal(one.places, two.places, isNear))
                    << count << ": " << layout << ", " << other;
            }
}

TEST(Places, HoldBothGroupsOfEverySum) {
    for (const Vec2 area : Screens)
        for (int first = 1; first <= 20; ++first)
            for (int second = 1; first + second <= 21; ++second) {
                SCOPED_TRACE(std::to_string(first) + " + " + std::to_string(second));
                const float share = shareOfFirst(first, second, area, 132);
                expectGoodPlaces(first, {area.x * share, area.y}, 132, 60);
                expectGoodPlaces(second, {area.x * (1 - share), area.y}, 132, 60);
            }
}

} // namespace
