// The home screen's catalogue, and how many games stand in which row.
#include <gtest/gtest.h>

#include <array>
#include <set>

#include "hub/ModeCatalogue.h"

using namespace abacoro;

TEST(Hub, RowsHoldEveryNumberOfGames) {
    constexpr std::array<Rows, 18> Expected{{{0, 0, 0},
                                             {1, 0, 0},
                                             {2, 0, 0},
                                             {3, 0, 0},
                                             {4, 0, 0},
                                             {3, 2, 0},
                                             {3, 3, 0},
                                             {3, 4, 0},
                                             {4, 4, 0},
                                             {4, 5, 0},
                                             {5, 5, 0},
                                             {5, 6, 0},
                                             {3, 4, 5},
                                             {3, 5, 5},
                                             {4, 5, 5},
                                             {5, 5, 5},
                                             {8, 8, 0},
                                             {8, 9, 0}}};
    for (int games = 0; games < int(Expected.size()); ++games)
        EXPECT_EQ(rowsOf(games), Expected[std::size_t(games)]) << games << " games";
}

TEST(Hub, EveryGroupHasItsGames) {
    std::set<std::string_view> fields, keys;
    std::array<int, 3> shown{};
    for (const ModeButton& mode : modeButtons()) {
        fields.insert(mode.field);
        keys.insert(mode.visibleKey);
        shown.at(std::size_t(mode.group)) += !mode.keepsHidden;
    }
    EXPECT_EQ(fields.size(), 29u);
    EXPECT_EQ(keys.size(), 29u);
    EXPECT_EQ(shown, (std::array<int, 3>{10, 6, 11}));
}
