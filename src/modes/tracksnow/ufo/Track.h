// The numbers of a track, and what is offered for the hidden ones.
#pragma once

#include <array>
#include <string_view>
#include <vector>

namespace abacoro::tracksnow::ufo {

constexpr int CandiesPerTrack = 9, OptionCount = 4;
using TrackNumbers = std::array<int, CandiesPerTrack>;

// The first, fourth and seventh number are shown, so a child never has to find more than two in a row.
constexpr bool isHidden(int place) { return place % 3 != 0; }
// CandiesPerTrack after the last one.
constexpr int nextHidden(int place) {
    return place + 1 == CandiesPerTrack || isHidden(place + 1) ? place + 1 : place + 2;
}

// They climb or fall in steps that suit the range, and turn round at its ends. `range` is "1-5", "1-10", "1-20" or
// "1-50"; anything else counts as "1-10".
TrackNumbers GenerateTrackNumbers(std::string_view range);

// Different numbers, the right one first. The others are of the same track as far as it has enough.
std::vector<int> GetOptionNumbers(const TrackNumbers& numbers, int place);

} // namespace abacoro::tracksnow::ufo
