#include "modes/racefishshop/fishing/FishingModeContent.h"

#include <algorithm>

#include "base/Chance.h"
#include "base/Nodes.h"
#include "data/ConstantData.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::racefishshop::fishing {
namespace {
const ComponentType<FishingModeContent> type{"FishingModeContent"};
using enum FishController::FishType;

// Heights. Lanes lie so far apart that no fish covers the number of its neighbour.
const std::vector<float> Lanes{10, -69, -150, -231};
constexpr float Deep = -70, DolphinLane = -20, CrabLane = -246;
constexpr float FishHeight = 70, Clearance = 30; // a fish is clear of the next so far inside the screen

constexpr int MostNumbered = 6, MostSpecial = 2;
constexpr float Leaving = 0.4f; // opacity

// Seconds.
const std::vector<float> FirstGaps{3.5f, 2, 2.5f, 3, 1.5f}, DarkGaps{1, 2, 3};
constexpr float Spacing = 1, SpecialFollowsAfter = 0.2f, FirstBubbles = 2, BubblesEvery = 4, Fades = 0.6f;

bool isNumbered(const FishController* fish) { return fish->fishType == Normal; }
float shallow(float lane) { return lane < Deep ? 0 : lane; }
} // namespace

void FishingModeContent::created() {
    lanes_ = Bag(Lanes);
    numbered_ = Bag(childrenOf(node().need("lstFishesTemplate")));
    dark_ = Bag(childrenOf(node().need("lstDarkFishesTemplate")));
    special_ = Bag(childrenOf(node().need("lstSpecialFishesTemplate")));
    callEvery("ManageBubbleParticle", FirstBubbles, BubblesEvery, [this] { ManageBubbleParticle(); });
}

void FishingModeContent::ManageBubbleParticle() {
    for (const Ref<Node>& bubble : childrenOf(*lstBubbles)) bubble->setActive(false);
    lstBubbles->child(drawForShow(0, lstBubbles->childCount() - 1)).setActive(true);
}

Routine FishingModeContent::fill() {
    GenerateDarkFish();
    start(GenerateFish());
    const std::vector<float> gaps = shuffled(FirstGaps);
    for (const float gap : gaps) {
        co_await seconds(gap);
        start(GenerateFish());
    }
    for (const float gap : DarkGaps) {
        co_await seconds(gap);
        GenerateDarkFish();
    }
}

void FishingModeContent::sendFish(float delay) {
    start(questions.isFunLevel() ? GenerateSpecialFish(delay) : GenerateFish());
}

void FishingModeContent::sendAway() {
    for (FishController* fish : swimming()) {
        fish->refuseTaps();
        fish->node().setParent(*leavingPanel_);
        fadeTo(fish->node(), Leaving, Fades);
    }
}

Routine FishingModeContent::GenerateFish() {
    if (world().clock.game < quietUntil_) co_await seconds(Spacing);
    if (std::ranges::count_if(swimming(), isNumbered) >= MostNumbered) co_return;
    const Questions::Carrier carrier = questions.nextFish();
    const float lane = freeLane(carrier.fromRight); // drawn first: arguments have no order of their own
    FishController& fish = launch(*numbered_.draw(), carrier.fromRight, lane);
    fish.carry(carrier.number);
    if (questions.isFunLevel()) fish.hideNumber(0);
}

Routine FishingModeContent::GenerateSpecialFish(float delay) {
    co_await seconds(delay);
    if (world().clock.game < quietUntil_) co_await seconds(float(quietUntil_ - world().clock.game));
    std::vector<FishController*> present = swimming();
    std::erase_if(present, isNumbered);
    if (std::ssize(present) >= MostSpecial || !questions.isFunLevel()) {
        co_await GenerateFish();
        co_return;
    }
    Ref<Node> pattern = special_.draw();
    while (!present.empty() && present.front()->node().name() == pattern->name()) pattern = special_.draw();
    const FishController::FishType kind = pattern->need<FishController>().fishType;
    const float lane = kind == Dolphin ? DolphinLane : kind == Crab ? CrabLane : shallow(lanes_.draw());
    launch(*pattern, ConstantData::GetRandomBoolean(), lane);
}

void FishingModeContent::GenerateDarkFish() {
    FishController& fish = dark_.draw()->copy(*darkPanel_).need<FishController>();
    const float lane = shallow(lanes_.draw());
    fish.StartMoving(ConstantData::GetRandomBoolean(), lane);
    fish.arrived.subscribe(*this, [this] { GenerateDarkFish(); });
}

FishController& FishingModeContent::launch(const Node& pattern, bool fromRight, float lane) {
    FishController& fish = pattern.copy(*FishPanel).need<FishController>();
    fish.node().setName(pattern.name());
    fish.node().toBack(); // a fish that a hand shows is not hidden by those who come later
    fish.StartMoving(fromRight, lane);
    fish.node().need<Button>().clicked.subscribe(*this, [this, &fish] { tapped.raise(fish); });
    fish.arrived.subscribe(*this, [this, &fish] {
        fish.node().setParent(node()); // so that it no longer counts
        sendFish(fish.fishType == Normal ? 0 : SpecialFollowsAfter);
    });
    quietUntil_ = world().clock.game + Spacing;
    return fish;
}

// Two that set out together in one lane would hide each other's numbers all the way.
float FishingModeContent::freeLane(bool fromRight) {
    const float heading = fromRight ? -1 : 1, entry = -heading * world().canvasSize().x / 2;
    float lane = lanes_.draw();
    const auto blocksIt = [&](const FishController* other) {
        return other->heading() == heading && std::abs(other->lane() - lane) < FishHeight &&
               (other->node().anchored().x - entry) * heading < Clearance;
    };
    for (std::size_t tries = 0; tries < Lanes.size() && std::ranges::any_of(swimming(), blocksIt); ++tries)
        lane = lanes_.draw();
    return lane;
}

} // namespace abacoro::racefishshop::fishing
