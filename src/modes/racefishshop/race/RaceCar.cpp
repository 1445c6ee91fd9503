#include "modes/racefishshop/race/RaceCar.h"

#include <algorithm>
#include <cmath>

#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::racefishshop::race {
namespace {
const ComponentType<RaceCar> type{"RaceCar"};

constexpr float WheelDegreesPerSecond = -300, JetSeconds = 2.433f;
constexpr std::string_view AfterPrefix = "_N_";
} // namespace

const Friend& RaceCar::driver() const { return *std::ranges::find(Friends, figure_->figure(), &Friend::name); }

void RaceCar::created() {
    figure_->clipCompleted.subscribe(*this, [this](const std::string& clip) {
        const std::string what = clip.substr(driver().prefix.size() + AfterPrefix.size());
        played.raise(what);
    });
}

void RaceCar::play(std::string_view what) {
    figure_->play(std::string(driver().prefix).append(AfterPrefix).append(what));
    trigger(node(), what);
}

void RaceCar::fireJet() {
    stopTweens(*jet_);
    jet_->setActive(true);
    jet_->setScale(1.5f);
    scaleTo(*jet_, 0.4f, JetSeconds).ease(Ease::InQuad).thenHide();
}

void RaceCar::animate(float seconds) {
    if (!wheelsTurn) return;
    tire1_->setTurn(std::fmod(tire1_->turn() + WheelDegreesPerSecond * seconds, 360.f));
    tire2_->setTurn(tire1_->turn());
}

} // namespace abacoro::racefishshop::race
