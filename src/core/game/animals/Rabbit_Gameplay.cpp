#include "core/game/animals/Rabbit_Gameplay.h"

#include "content/packs/Voice.h"
#include "core/game/Loan.h"
#include "core/game/animals/RabbitRunning.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro {
namespace {

const ComponentType<Rabbit_Gameplay> type{"Rabbit_Gameplay"};

// Places count from the lower right corner of what can be seen.
constexpr Vec2 Outside{500, 50}; // so low that her ears stay below the sum
constexpr float LeansTo = 10, LeanTurn = 40;
constexpr Vec2 WaitsAt{20, -150};

} // namespace

bool Rabbit_Gameplay::IsRabbitInScreen() {
    const Rabbit_Gameplay* atBoard = existing();
    const RabbitRunning* atReward = RabbitRunning::existing();
    return (atBoard && atBoard->RabbitSkeletonPlayer->node().isShown()) ||
           (atReward && atReward->RabbitSkelaton->node().isShown());
}

Routine Rabbit_Gameplay::act(const char* clip) {
    RabbitSkeletonPlayer->node().setActive(true);
    co_await RabbitSkeletonPlayer->playToEnd(clip);
}

// ---- lending her out

Figure& Rabbit_Gameplay::lendTo(Node& borrower, Vec2 at, float scale) {
    goHome();
    Node& rabbit = RabbitSkeletonPlayer->node();
    Loan::begin(rabbit, borrower, [self = Ref<Rabbit_Gameplay>(this)] {
        if (self) self->goHome();
    });
    rabbit.setAnchors({0, 0}, {0, 0});
    rabbit.setAnchored(at);
    rabbit.setScale(scale);
    rabbit.setActive(true);
    RabbitSkeletonPlayer->play("Idle", true);
    return *RabbitSkeletonPlayer;
}

void Rabbit_Gameplay::goHome() {
    stopAll();
    waits_ = false;
    Node& rabbit = RabbitSkeletonPlayer->node();
    rabbit.setActive(false);
    stopTweens(rabbit);
    rabbit.setParent(node(), Node::Keep::LocalPlace);
    rabbit.setAnchors({1, 0}, {1, 0});
    rabbit.setAnchored(Outside);
    rabbit.setScale(UsualScale);
    rabbit.setTurn(0);
    rabbit.setOpacity(1);
    rabbit.ownOrder = false;
}

// ---- with praise

void Rabbit_Gameplay::RabbitEnterWithBoard(std::optional<Spot> free) {
    if (IsRabbitInScreen()) return;
    speech_.reply(Voice::LoadAudioFromContentPack(GoodJobCount++ % 2 == 0 ? "Good Job" : "well done"));
    start(lookIn(free));
}
Routine Rabbit_Gameplay::lookIn(std::optional<Spot> free) {
    constexpr float UsualHeight = 640;
    const float higher = (world().canvasSize().y - UsualHeight) / 2; // between the pieces and the board
    const Rect seen = node().canvasRect();
    const Vec2 corner{seen.x + seen.w, 0};
    const Vec2 from = free ? free->from - corner : Outside + Vec2{0, higher};
    const Vec2 to = free ? free->at - corner : Vec2{LeansTo, from.y};
    Node& rabbit = RabbitSkeletonPlayer->node();
    rabbit.setAnchored(from);
    rabbit.setTurn(0);
    moveTo(rabbit, to, 0.3f);
    if (!free) turnTo(rabbit, LeanTurn, 0.3f);
    co_await act("Enter_With_Board");
    turnTo(rabbit, 0, 0.5f);
    co_await moveTo(rabbit, from, 0.5f).ease(Ease::Linear);
    rabbit.setActive(false);
}

// ---- with a star in the corner

void Rabbit_Gameplay::RabbitEntry(float time) {
    if (!IsRabbitInScreen()) start("wait", wait(time));
}
Routine Rabbit_Gameplay::wait(float time) {
    co_await seconds(time);
    Node& rabbit = RabbitSkeletonPlayer->node();
    waits_ = true;
    moveTo(rabbit, WaitsAt, 0.2f);
    turnTo(rabbit, 15, 0.2f);
    co_await act("See_Board_Entry");
    for (;;)
        for (const char* clip : {"See_Board_Idle", "See_Board_Idle", "See_Board_Idle_2"}) co_await act(clip);
}
void Rabbit_Gameplay::OnRightMatch() {
    if (!std::exchange(waits_, false)) return;
    stop("wait");
    start(leave());
}
Routine Rabbit_Gameplay::leave() {
    Node& rabbit = RabbitSkeletonPlayer->node();
    moveTo(rabbit, Outside, 0.8f).ease(Ease::Linear);
    turnTo(rabbit, 0, 0.2f);
    co_await act("See_Board_Go");
    rabbit.setActive(false);
}

} // namespace abacoro
