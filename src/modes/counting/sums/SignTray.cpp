#include "modes/counting/sums/SignTray.h"

#include "base/Chance.h"
#include "base/ExtentionMenthods.h"
#include "core/game/Speech.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"

namespace abacoro::counting::sums {
namespace {

const ComponentType<SignTray> type{"SignTray"};

constexpr float RestsAt = 10, WaitsAt = -800, SlideSeconds = 0.7f;
constexpr float FirstSignAfter = 3, GrowsAgainAfter = 0.34f;
constexpr int ShortestPause = 50, LongestPause = 170; // milliseconds between two signs

void pop(Node& chip) {
    chip.setActive(true);
    trigger(chip, "Intro-HighLight");
}

} // namespace

void SignTray::enter() {
    moveYTo(node(), RestsAt, SlideSeconds);
    Speech(*this).effect("ButtonIN");
}

Routine SignTray::enterForFirstTime() {
    auto order = Operators;
    ExtentionMenthods::Shuffle(order, world().decoration);
    for (const CompareOperatorType sign : order) chip(sign).setActive(false);
    moveYTo(node(), RestsAt, SlideSeconds);
    co_await seconds(FirstSignAfter);
    for (const CompareOperatorType sign : order) {
        co_await seconds(float(drawForShow(ShortestPause, LongestPause)) / 1000);
        Speech(*this).effect("ButtonIN");
        pop(chip(sign));
    }
}

void SignTray::leave() { moveYTo(node(), WaitsAt, SlideSeconds).ease(Ease::InQuad); }

Node& SignTray::chip(CompareOperatorType sign) const {
    return *std::array{greater_.get(), equal_.get(), less_.get()}[std::size_t(sign)];
}

std::optional<CompareOperatorType> SignTray::signOf(const Node& part) const {
    for (const CompareOperatorType sign : Operators)
        if (part.isInside(chip(sign))) return sign;
    return std::nullopt;
}

Routine SignTray::growAgain(Ref<Node> chip) {
    chip->setActive(false);
    chip->setAnchored({0, 0});
    chip->ownOrder = false;
    co_await seconds(GrowsAgainAfter);
    pop(*chip);
}

} // namespace abacoro::counting::sums
