#include "modes/racefishshop/race/Rules.h"

#include <algorithm>
#include <vector>

#include "base/Chance.h"

namespace abacoro::racefishshop::race {
namespace {
constexpr int LastPoint = 9, CirclesFrom = 6;
constexpr int MostInARace = 2, QuestionsApart = 2;
} // namespace

std::array<CharacterType, 3> lineUp(CharacterType own) {
    using enum CharacterType;
    auto racers = shuffled(std::vector{Tovik, Mirel, Tansa, Gorvo});
    racers.erase(std::ranges::find_if(racers, [own](CharacterType racer) { return racer != own; })); // sits out
    return {racers[0], racers[1], racers[2]};
}

float TrackPoints::SpeedBoost() {
    source_ = index_ < LastPoint ? destination_ : point(LastPoint - 1);
    index_ = std::min(index_ + 1, LastPoint);
    return destination_ = point(index_);
}

float TrackPoints::ApplyBreak() {
    const float back = source_;
    index_ = std::max(0, index_ - 1);
    destination_ = index_ == 0 ? point(0) : back;
    source_ = index_ == 0 ? start_ : point(index_);
    return back;
}

float TrackPoints::BoostOtherPlayers() {
    source_ = destination_;
    if (index_ > LastPoint) index_ = CirclesFrom;
    return destination_ = point(index_++);
}

bool Allowance::grants(int question, bool isForOtherPlayer) {
    if (!isForOtherPlayer && (question - lastQuestion_ < QuestionsApart || count_ >= MostInARace)) return false;
    lastQuestion_ = question;
    ++count_;
    return true;
}

} // namespace abacoro::racefishshop::race
