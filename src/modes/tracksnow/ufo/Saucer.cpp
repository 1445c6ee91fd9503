#include "modes/tracksnow/ufo/Saucer.h"

#include <algorithm>

#include "base/Chance.h"
#include "core/game/LionFigure_GamePlay.h"
#include "stage/scene/Template.h"

namespace abacoro::tracksnow::ufo {
namespace {

const ComponentType<Saucer> type{"Saucer"};

constexpr int NumberOfIdles = 4;
constexpr float PilotScale = 12;
constexpr float Headroom = 178; // from the seat to where his head lifts the dome
constexpr float FlightScale = 0.72f, FlightHeight = 62, TurnSeconds = 0.5f;
constexpr float RoundSeconds = 1.7f;
const std::vector<Vec2> Round{{170, -60}, {250, -190}, {40, -250}, {-250, -190}}; // from the middle, on the way home

} // namespace

void Saucer::created() {
    sky_ = node().parent();
    home_ = node().anchored();
    domeAt_ = dome_->anchored();
    machine_->entered.subscribe(*this, [this](const std::string& state) {
        if (state == "Idle") machine_->set("RandomIdleIndex", drawForShow(0, NumberOfIdles - 1));
    });
}

void Saucer::enter() {
    node().setActive(true);
    tovik().lendTo(*seat_, {0, 0}, PilotScale);
    pilot_ = tovik().LionSkeletonPlayer;
    pilot_->setBase("UFO/InTheSaucer");
}

void Saucer::deactivated() {
    if (pilot_) std::exchange(pilot_, nullptr)->setBase("");
}

// When he jumps for joy, the dome goes up like a lid.
void Saucer::frame() {
    if (!pilot_) return;
    const float crown = pilot_->point("crown").y * pilot_->node().scale().y;
    const Vec2 at = domeAt_ + Vec2{0, std::max(0.f, crown - Headroom)};
    dome_->setAnchored(at);
    domeBack_->setAnchored(at);
}

void Saucer::takeOff() {
    machine_->trigger("Fly");
    scaleTo(node(), FlightScale, TurnSeconds);
    tovik().Idle();
    tovik().AddSubUFOMode_LionAnimation("UFO/Tk_Flying", 0);
}

Tween Saucer::flyAlong(Node& track, std::vector<Vec2> points, float time) {
    node().setParent(track);
    for (std::size_t i = 0; i + 1 < points.size(); ++i) points[i].y += FlightHeight;
    return moveAlong(node(), std::move(points), time, {.straight = true, .local = true}).ease(Ease::Linear);
}

Tween Saucer::leaveTrack() {
    node().setParent(*sky_);
    machine_->trigger("Idle");
    scaleTo(node(), 1, TurnSeconds);
    return moveLocalTo(node(), {0, 0}, TurnSeconds);
}

void Saucer::circleHome() {
    machine_->trigger("AnimateRound");
    std::vector<Vec2> way = Round;
    way.push_back(home_);
    moveAlong(node(), std::move(way), RoundSeconds).ease(Ease::InOutSine);
}

} // namespace abacoro::tracksnow::ufo
