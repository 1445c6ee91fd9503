// How fast a throw is, and that every flight ends on the floor.
#include <gtest/gtest.h>

#include "garden/characters/Flight.h"

using namespace abacoro;
using namespace abacoro::garden;

TEST(GardenFlight, WildThrowsAreTamed) {
    const struct {
        float way, seconds;
        bool high;
        float speed;
    } rows[] = {{3, 0.5f, false, 6}, {5, 0.5f, false, 10}, {12, 1, false, 7}, {12, 1, true, 3},
                {4, 1, true, 4},     {3, 10, false, 0.3f}, {3, 0, false, 7},  {0, 0, false, 0}};
    for (const auto& row : rows)
        EXPECT_NEAR(length(throwVelocity(Vec2{0.6f, 0.8f} * row.way * WorldUnit * 0.9999f, row.seconds, row.high)),
                    row.speed * WorldUnit, 0.5f)
            << row.way << " in " << row.seconds;
}

TEST(GardenFlight, StaysInItsRoomAndLands) {
    const Rect room{0, -300, 400, 300};
    for (const float frame : {1 / 120.f, 0.1f})
        for (const float x : {-640.f, 0.f, 640.f})
            for (const float y : {-640.f, 0.f, 640.f}) {
                Flight flight{{30, -100}, {x, y}, room};
                for (float time = 0; !flight.advance(frame); time += frame) {
                    ASSERT_TRUE(room.contains(flight.at));
                    ASSERT_LT(time, 2);
                }
                EXPECT_EQ(flight.at.y, room.y);
            }
}
