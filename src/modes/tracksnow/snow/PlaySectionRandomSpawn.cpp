#include "modes/tracksnow/snow/PlaySectionRandomSpawn.h"

#include <algorithm>

#include "base/ExtentionMenthods.h"
#include "data/GameDataManager.h"
#include "stage/scene/Template.h"

namespace abacoro::tracksnow::snow {
namespace {

const ComponentType<PlaySectionRandomSpawn> type{"PlaySectionRandomSpawn"};

constexpr const char* HasThrown = "isFunSnowModeFunHelp";
constexpr float ComesEvery = 5, HandLooksEvery = 0.25f, GathersEvery = 0.05f;
constexpr int Tries = 4;
constexpr Vec2 EdgeOfView{-70, 0};

} // namespace

void PlaySectionRandomSpawn::created() {
    for (CastMember* member : node().allInChildren<CastMember>()) interactableObjects_.push_back(member);
}

void PlaySectionRandomSpawn::started() { start(gather()); }

// One after the other, while the meadow still hides them: all their pictures are too much to read in one frame.
Routine PlaySectionRandomSpawn::gather() {
    for (const Ref<CastMember>& member : interactableObjects_) {
        co_await seconds(GathersEvery);
        member->node().setActive(member->isThereAtFirst());
    }
}

// They come in any order, but somebody is there for the child at once.
void PlaySectionRandomSpawn::Init() {
    ExtentionMenthods::Shuffle(interactableObjects_);
    std::iter_swap(interactableObjects_.begin() + std::ptrdiff_t(count_ % interactableObjects_.size()),
                   std::ranges::find_if(interactableObjects_, [](const auto& who) { return who->isThereAtOnce(); }));
    start(SpawnRandomly());
    if (GameDataManager::GetPrefsValueInt(HasThrown) == 0) start("help", help());
}

void PlaySectionRandomSpawn::StopAll() {
    stopAll();
    for (const Ref<CastMember>& member : interactableObjects_) member->node().setActive(false);
}

Routine PlaySectionRandomSpawn::SpawnRandomly() {
    while (true) {
        for (int tried = 0; tried < Tries; ++tried) {
            Node& next = interactableObjects_[count_++ % interactableObjects_.size()]->node();
            if (next.isSwitchedOn()) continue;
            next.setActive(true);
            break;
        }
        co_await seconds(ComesEvery);
    }
}

Node* PlaySectionRandomSpawn::target() const {
    const Rect view = world().canvas().rect().grown(EdgeOfView);
    for (const Ref<CastMember>& member : interactableObjects_)
        if (Node* spot = member->openToThrow(); spot && view.contains(spot->position())) return spot;
    return nullptr;
}

// Who is there first is left to chance, and some pass by: the hand goes to whoever can be hit.
Routine PlaySectionRandomSpawn::help() {
    Ref<Node> shown;
    while (true) {
        if (Node* spot = target(); shown != spot) {
            shown = spot;
            spot ? hand_.tap(*spot) : hand_.hide();
        }
        co_await seconds(HandLooksEvery);
    }
}

void PlaySectionRandomSpawn::noteThrow() {
    if (GameDataManager::GetPrefsValueInt(HasThrown) == 0) GameDataManager::SetPrefsValue(HasThrown, "1");
    stop("help");
    hand_.hide();
}

} // namespace abacoro::tracksnow::snow
