/*
 * Checks three rules of the race: how boosts and brakes move a car along its points, who starts in
 * which lane, and when a thing may appear on the track. TrackPoints and Allowance both remember
 * what happened before, so each case plays its whole sequence on a new object.
 */
#include <gtest/gtest.h>

#include <set>

#include "modes/racefishshop/race/Rules.h"

using namespace abacoro::racefishshop::race;

namespace {

TEST(RaceRules, CarsMovePointByPointAndNoBoostSetsThemBack) {
    // + boosts, - brakes, r is a rival's own step. The start is at 0, the points at 1 to 10.
    const struct {
        std::string moves;
        float drivesTo, source, destination;
    } rows[] = {
        {"-", 0, 0, 1},           {"+", 2, 1, 2},           {"+-", 1, 0, 1},           {"+++-", 3, 3, 3},
        {"+++---", 2, 0, 1},      {"+++++++++", 10, 9, 10}, {"++++++++++", 10, 9, 10}, {"++++++++++++-", 9, 9, 9},
        {"r", 1, 1, 1},           {"rrr", 3, 2, 3},         {"rrrrrrrrrrr", 7, 10, 7}, {"rrrrrrrrrr+", 10, 9, 10},
        {"rrrrrrrrrr-", 9, 10, 9}};
    // One boost from the start ends at 2 and nine end at 10, where a tenth changes nothing. A
    // brake at the start stays at 0.
    for (const auto& row : rows) {
        SCOPED_TRACE(row.moves);
        TrackPoints points(0, 1);
        float at = 0;
        for (char move : row.moves)
            at = move == '+' ? points.SpeedBoost() : move == '-' ? points.ApplyBreak() : points.BoostOtherPlayers();
        // Only the return value of the last move is compared; source and destination are the state
        // it leaves behind.
        EXPECT_EQ(at, row.drivesTo);
        EXPECT_EQ(points.source(), row.source);
        EXPECT_EQ(points.destination(), row.destination);
    }
}

TEST(RaceRules, TheChildRacesInAnyLaneAndAnyOtherMaySitOut) {
    std::set<std::set<CharacterType>> fields;
    std::set<long> ownLanes;
    for (int i = 0; i < 100; ++i) {
        const auto lanes = lineUp(CharacterType::Gorvo);
        const std::set<CharacterType> field(lanes.begin(), lanes.end());
        ASSERT_EQ(field.size(), 3u);
        ASSERT_TRUE(field.contains(CharacterType::Gorvo));
        fields.insert(field);
        ownLanes.insert(std::ranges::find(lanes, CharacterType::Gorvo) - lanes.begin());
    }
    // With the child's own character fixed, three fields are the three ways to choose two out of
    // three others.
    EXPECT_EQ(fields.size(), 3u);
    EXPECT_EQ(ownLanes.size(), 3u);
}

TEST(RaceRules, TwoThingsComeForTheChildAndThoseOfRivalsCount) {
    for (const bool rivalFirst : {false, true}) {
        Allowance allowance;
        std::vector<int> granted;
        for (int question = 2; question <= 10; ++question)
            if (allowance.grants(question, rivalFirst && (question == 2 || question == 3 || question == 9)))
                granted.push_back(question);
        // Without rivals the child gets things at questions 2 and 4. Those of rivals at 2 and 3
        // use up both, so 4 brings nothing, yet the rival's at 9 is still granted.
        EXPECT_EQ(granted, (rivalFirst ? std::vector{2, 3, 9} : std::vector{2, 4}));
    }
}

} // namespace
