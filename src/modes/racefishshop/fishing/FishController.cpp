#include "modes/racefishshop/fishing/FishController.h"

#include <algorithm>
#include <array>

#include "content/locale/ArabicLanguageController.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace abacoro::racefishshop::fishing {
namespace {
const ComponentType<FishController> type{"FishController"};

constexpr float BeyondEdge = 150;

// In the order of FishType.
struct Kind {
    std::string_view name;
    float crossing;    // seconds
    float further = 0; // than the others
};
constexpr std::array<Kind, 7> Kinds{{{"Normal", 15},
                                     {"Dark", 19},
                                     {"Electric", 15},
                                     {"Crab", 20},
                                     {"Puffer", 15},
                                     {"Whale", 15},
                                     {"Dolphin", 15, 100}}};
} // namespace

void FishController::read(const Attributes& attributes) {
    const auto kind = std::ranges::find(Kinds, attributes.text("kind"), &Kind::name);
    if (kind == Kinds.end()) return attributes.complain("there is no such kind of fish");
    fishType = FishType(kind - Kinds.begin());
    mouth_ = attributes.pair("mouth");
}

void FishController::StartMoving(bool fromRight, float lane) {
    const float edge = world().canvasSize().x / 2 + BeyondEdge;
    goal_ = {fromRight ? -edge : edge, lane};
    node().setAnchored({-goal_.x, lane});
    if (!fromRight && fishType != FishType::Crab) {
        node().setScale({-1, 1});
        if (AnsVal) AnsVal->setScale({-1, 1});
    }
    const Kind& kind = Kinds[std::size_t(fishType)];
    swimOff(kind.crossing, 0, kind.further);
}

void FishController::swimOff(float seconds, float delay, float further) {
    stopSwimming();
    isCatched = false;
    moveTween = moveTo(node(), goal_ + Vec2{heading() * further, 0}, seconds);
    moveTween.ease(Ease::Linear).delay(delay).then([this] { arrive(); });
}

void FishController::arrive() {
    if (isCatched) return;
    arrived.raise();
    node().destroy();
}

void FishController::carry(int number) {
    number_ = number;
    ArabicLanguageController::showNumber(AnsVal->need<Text>(), number);
}

void FishController::hideNumber(float seconds) {
    if (!AnsVal) return;
    if (seconds == 0) return AnsVal->setActive(false);
    scaleTo(*AnsVal, 0.f, seconds).thenHide();
}

void FishController::refuseTaps() { node().catchesTouches = node().interactive = false; }

Tween FishController::resize(float size, float seconds) {
    return scaleTo(node(), {std::copysign(size, node().scale().x), size}, seconds);
}

} // namespace abacoro::racefishshop::fishing
