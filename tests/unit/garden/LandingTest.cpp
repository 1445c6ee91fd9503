#include <gtest/gtest.h>

#include "garden/grounds/Landing.h"

namespace abacoro::garden {
namespace {

TEST(PropLanding, ItKeepsToTheBandBelowAndMakesWayForStations) {
    const struct {
        const char* where;
        Vec2 at;
        std::optional<Obstacle> below;
        Landing expected;
    } rows[]{
        {"beside the house", {310, 100}, {}, {-60, -60, 6}},
        {"over the far lawn", {2000, 100}, {}, {-60, -130, 6}},
        {"over the bench", {740, 60}, Obstacle{"Bench", {0, 30}}, {-60, -130, 6}},
        {"just over a station", {1690, 60}, Obstacle{"Trampoline", {0, 70}}, {-60, -220, 16}},
        {"high over the bath", {7700, 200}, Obstacle{"Tube", {0, 250}}, {-60, -60, 6}},
        {"over the middle lawn", {2000, -100}, {}, {-150, -150, 16}},
        {"in the bath, left", {7600, -100}, Obstacle{"Tube", {-100, 0}}, {-150, -210, 17}},
        {"in the bath", {7750, -100}, Obstacle{"Tube", {0, 0}}, {-150, -190, 17}},
        {"right of the balloons", {6100, -100}, Obstacle{"BallonStand", {100, 0}}, {-150, -150, 16}},
        {"in the balloons", {5900, -100}, Obstacle{"BallonStand", {0, 0}}, {-150, -220, 16}},
        {"over the near lawn", {2000, -200}, {}, {-230, -230, 18}},
        {"on a near station", {4300, -200}, Obstacle{"Carpet", {0, 30}}, {-300, -300, 24}},
        {"below all bands", {2000, -315}, {}, {-300, -300, 24}},
    };
    for (const auto& row : rows) EXPECT_EQ(landingOf(row.at, row.below), row.expected) << row.where;
}

} // namespace
} // namespace abacoro::garden
