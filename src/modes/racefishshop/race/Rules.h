// Who races, how far a car gets, and how often something rolls along its lane.
#pragma once

#include <array>
#include <string_view>

namespace abacoro::racefishshop::race {

// The device stores these numbers.
enum class CharacterType { Tovik, Mirel, Gorvo, Tansa };

// What tells the four friends apart: the names of their clips and sounds.
struct Friend {
    std::string_view name, prefix, victoryLoop;
    std::string_view horn, wroom, go, energy, hurdle, victory;
};
inline constexpr std::array<Friend, 4> Friends{{
    {"Tovik", "Tk", "Victrory_Loop", "_tovikHorn", "_tovikWroomWroom", "_tovikGo", "_tovikEnergy", "_tovikHurdle",
     "Tovik victory"},
    {"Mirel", "Mx", "Victory_Loop", "_mirelHorn", "_mirelWroomWroom", "_mirelGo", "_tansaMirelEnergy",
     "_tansaMirelHurdle", "Mirel_Tansa Victory"},
    {"Gorvo", "G1", "Victrory_Loop", "_gorvoHorn", "_gorvoWroomWroom", "_gorvoGo", "_gorvoEnergy", "_gorvoHurdle",
     "Gorvo victory"},
    {"Tansa", "Ta", "Victrory_Loop", "_tansaHorn", "_tansaWroomWroom", "_tansaGo", "_tansaMirelEnergy",
     "_tansaMirelHurdle", "Mirel_Tansa Victory"},
}};

// From the top lane down: the child's racer and two of the others, each in any lane.
std::array<CharacterType, 3> lineUp(CharacterType own);

// Ten points ahead of the start, equally far apart. A car sways between `source` and `destination`. Each move tells
// where it drives to; so that all stay on the screen, a boost ends at the last point, and a rival circles over the last
// ones.
class TrackPoints {
public:
    explicit TrackPoints(float start = 0, float step = 0) : start_(start), step_(step) {}

    float source() const { return source_; }
    float destination() const { return destination_; }

    float SpeedBoost();
    float ApplyBreak();
    float BoostOtherPlayers(); // a rival gets on by itself

private:
    float point(int index) const { return start_ + step_ * float(index + 1); }

    float start_, step_;
    int index_ = 0;
    float source_ = start_, destination_ = point(0);
};

// Of power-ups, and of hurdles, the child gets two a race, two questions apart. Those of the rivals always come, and
// count as well.
class Allowance {
public:
    bool grants(int question, bool isForOtherPlayer);

private:
    int lastQuestion_ = 0, count_ = 0;
};

} // namespace abacoro::racefishshop::race
