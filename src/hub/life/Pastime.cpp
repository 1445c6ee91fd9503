#include "hub/life/Pastime.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "hub/life/CharacterIntroController.h"
#include "hub/life/HubVoice.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::hub {
namespace {
constexpr auto Lion = CharacterIntroController::Character::Lion;

// His feet would slide if he went faster or slower than they do.
constexpr struct {
    float upTo; // canvas units a second
    const char *left, *right;
} Gaits[] = {{220, "Amble_Left", "Amble_Right"},
             {480, "Stroll_Left", "Stroll_Right"},
             {std::numeric_limits<float>::max(), "Tk_N_Run_Left", "Tk_N_Run_Right"}};

// Evenly, like steps; only a short bit at either end is softer.
float evenly(float t) {
    constexpr float Soft = 0.12f;
    const float edge = std::min(t, 1 - t);
    const float way = (edge < Soft ? edge * edge / (2 * Soft) : edge - Soft / 2) / (1 - Soft);
    return t < 0.5f ? way : 1 - way;
}
} // namespace

float outOfSight(const Node& figure) {
    const float edge = world().canvas().canvasRect().x - figure.size().x;
    return figure.parent()->toCanvas().inverse()({edge, 0}).x;
}

void Pastime::read(const Attributes& attributes) {
    seconds_ = attributes.number("seconds");
    nextTurn_ = attributes.number("first", seconds_);
}

void Pastime::created() {
    home_ = tovik->node().anchored().x;
    if (scenery_) sceneryHome_ = scenery_->anchored().x;
    tovik->clipCompleted.subscribe(*this, [this](const std::string& clip) {
        if (hasArrived_) onCompleted(clip);
    });
    tovik->clipEvent.subscribe(*this, [this](const std::string&, const std::string& event) {
        if (event == "Lion_Lipsing") speak("Hi i am Tovik");
        if (event == "Lion_Smiling") speak("LionLaughSound");
    });
}

float Pastime::comeIn(float seconds) {
    node().setActive(true);
    hasArrived_ = hasVisitor = false;
    stopTweens(tovik->node());
    prepare();
    if (scenery_) {
        stopTweens(*scenery_);
        scenery_->setAnchored({outOfSight(*scenery_), scenery_->anchored().y});
        moveXTo(*scenery_, sceneryHome_, seconds);
        hubEffect(*this, "SlideSound");
    }
    start(arrive(seconds));
    return std::exchange(nextTurn_, seconds_);
}

Routine Pastime::arrive(float seconds) {
    if (walks()) {
        tovik->node().setAnchored({outOfSight(tovik->node()), tovik->node().anchored().y});
        co_await walkTo(home_, seconds);
    }
    hasArrived_ = true;
    begin();
}

void Pastime::leave(float seconds) {
    hasArrived_ = false;
    stopAll();
    stopTweens(tovik->node());
    end();
    if (walks()) start(walkTo(outOfSight(tovik->node()), seconds));
    if (scenery_) moveXTo(*scenery_, outOfSight(*scenery_), seconds).ease(Ease::InQuad);
}

Routine Pastime::walkTo(float x, float seconds) {
    const float way = x - tovik->node().anchored().x;
    const auto& gait = *std::ranges::find_if(Gaits, [&](const auto& g) { return std::abs(way) / seconds < g.upTo; });
    tovik->play(way > 0 ? gait.left : gait.right, true);
    co_await moveXTo(tovik->node(), x, seconds).ease(evenly);
}

bool Pastime::speak(std::string_view clip) const {
    return !hasVisitor && node().getInParents<HubVoice>()->speak(clip, volume);
}

bool Pastime::isGreetingDue() { return CharacterIntroController::Instance().isDue(Lion); }
void Pastime::hasGreeted() { CharacterIntroController::Instance().AgainCounterForAnimation(Lion); }

} // namespace abacoro::hub
