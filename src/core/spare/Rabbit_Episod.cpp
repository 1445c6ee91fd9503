#include "core/spare/Rabbit_Episod.h"

#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro {
namespace {
const ComponentType<Rabbit_Episod> type{"Rabbit_Episod"};

// Her feet, from the lower edge of the screen.
constexpr float BelowScreen = -400, LooksUpTo = -60;
constexpr float ComesIn = 0.3f;
} // namespace

void Rabbit_Episod::RabbitEntry(float time) {
    stopAll();
    start(lookIn(time));
}

void Rabbit_Episod::OnRightMatch() {
    stopAll();
    if (RabbitSkeletonEpisode->node().isShown()) start(leave());
}

Routine Rabbit_Episod::lookIn(float time) {
    co_await seconds(time);
    Node& rabbit = RabbitSkeletonEpisode->node();
    stopTweens(rabbit);
    rabbit.setAnchored({rabbit.anchored().x, BelowScreen});
    rabbit.setActive(true);
    moveYTo(rabbit, LooksUpTo, ComesIn);
    co_await RabbitSkeletonEpisode->playToEnd("See_Board_Entry");
    RabbitSkeletonEpisode->play("See_Board_Idle", true);
}

Routine Rabbit_Episod::leave() {
    RabbitSkeletonEpisode->play("See_Board_Go");
    const float length = RabbitSkeletonEpisode->length("See_Board_Go");
    co_await moveYTo(RabbitSkeletonEpisode->node(), BelowScreen, length).ease(Ease::InBack);
    RabbitSkeletonEpisode->node().setActive(false);
}

} // namespace abacoro
