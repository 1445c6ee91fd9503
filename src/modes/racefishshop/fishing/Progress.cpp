#include "modes/racefishshop/fishing/Progress.h"

#include <algorithm>

#include "core/game/ParticleSpawner.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::racefishshop::fishing {
namespace {
const ComponentType<Progress> type{"FishingProgress"};

constexpr float Away = 190, Length = 328, FishStopsAt = 272, LeapHeight = 40, SizeInBoat = 0.25f;
// Seconds.
constexpr float Slides = 0.3f, Fills = 1, Leaps = 0.5f, Comes = 1, Grows = 0.7f, Shows = 1.5f, Goes = 1;
} // namespace

void Progress::comeDown() {
    speech_.effect("ObjectPopSound");
    moveYTo(node(), 0, Slides);
}

Routine Progress::advance(float share) {
    speech_.effect("Fishing_Progress");
    valueTo(node(), filImage->fill, share, Fills, [this](float now) { filImage->fill = now; });
    co_await moveXTo(*fillObject, std::min(share * Length, FishStopsAt), Fills);
}

Routine Progress::leap() {
    moveXTo(*fillObject, Length, Leaps).ease(Ease::Linear);
    turnTo(*fillObject, -70, Leaps).ease(Ease::InBack);
    co_await moveYTo(*fillObject, LeapHeight, Leaps / 2);
    co_await moveYTo(*fillObject, 0, Leaps / 2).ease(Ease::InQuad);
    fillObject->setActive(false);
    speech_.effect("Fish jump in Aquarium water Splash");
}

Routine Progress::deliver(Ref<Node> aquarium) {
    co_await leap();
    Node& bowl = ProgressAquarium->copy(*ProgressAquarium->parent());
    ProgressAquarium->setActive(false);
    bowl.setName("FullBowl");
    bowl.setParent(*node().parent());
    bowl.catchesTouches = false;
    bowl.need("Fish").setActive(true);
    moveYTo(node(), Away, Slides);
    moveTo(bowl, {}, Comes);
    speech_.effect("LevelCompleteMusic");
    co_await scaleTo(bowl, 1.f, Grows).ease(Ease::OutBack);
    ParticleSpawner::Instance().Spawn("Fishing/FullBowl", *node().parent());
    co_await seconds(Shows - Grows);

    scaleTo(bowl, SizeInBoat, Goes);
    co_await moveCanvasTo(bowl, aquarium->position(), Goes);
    bowl.destroy();
    ParticleSpawner::Instance().Spawn("Fishing/aquarium_Splash", *aquarium);
    speech_.effect("Fish jump in Aquarium water Splash");
    ResetProgressBar();
}

void Progress::ResetProgressBar() {
    filImage->fill = 0;
    fillObject->setAnchored({});
    fillObject->setTurn(0);
    fillObject->setActive(true);
    ProgressAquarium->setActive(true);
}

} // namespace abacoro::racefishshop::fishing
