#include "core/game/animals/RabbitRunning.h"

#include <array>

#include "base/App.h"
#include "core/display/ResolutionDetector.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/animals/Rabbit_Gameplay.h"
#include "core/navigation/GameUIController.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro {
namespace {

const ComponentType<RabbitRunning> type{"RabbitRunning"};
const Registered<ScenePart> part{placedScreen(ScenePlace::Characters, "Templates/Scenes/RewardRabbit")};

constexpr float Scale = 28, ScaleOnTall = 26;

// Her places count from the middle of the screen.
constexpr Vec2 DancesFrom{850, -200};
constexpr float DancesAt = 450, DancesAtOnTall = 300, DancesAtTurnedTall = 315; // the last: it became tall meanwhile
constexpr float LeftOfScreen = -680;
constexpr Vec2 HidesAt{0, -60}, LooksOutTo{335, -50};
// Beside the board a narrow screen has room only for a smaller Mirel.
constexpr float NarrowBelow = 1280, ScaleOnNarrow = 22;
constexpr Vec2 SkatesFrom{920, -267};
constexpr Vec2 HopsFrom{650, -316.4f};
constexpr std::array<float, 3> HopsTo{200, -250, -700};
constexpr std::array<Vec2, 2> Hands{{{3.79f, 5.6f}, {-2.79f, 7.04f}}}; // from her own middle, as she throws

} // namespace

void RabbitRunning::started() {
    RabbitSkelaton->clipEvent.subscribe(*this, [this](const std::string&, const std::string& event) {
        if (event == "Confetti_Start") throwConfetti();
    });
    ResolutionDetector::OnResolutionChangedEvent.subscribe(*this, [this](Vec2) {
        if (!GameUIController::Instance().isGoodJobScreenPresent) return;
        const bool isTall = GameUIController::TallScreenSize();
        moveXTo(RabbitSkelaton->node(), isTall ? DancesAtTurnedTall : DancesAt, isTall ? 1 : 0.6f);
        RabbitSkelaton->node().setScale(isTall ? ScaleOnTall : Scale);
    });
}

// One act at a time; places count from the middle of the screen.
void RabbitRunning::begin(Vec2 at, float scale, int order, Routine what) {
    if (Rabbit_Gameplay::IsRabbitInScreen()) return;
    HideRabbit();
    Node& rabbit = RabbitSkelaton->node();
    rabbit.setAnchored(at);
    rabbit.setScale(scale);
    rabbit.setTurn(0);
    rabbit.order = order;
    start("act", std::move(what));
}
Routine RabbitRunning::act(const char* clip) {
    RabbitSkelaton->node().setActive(true);
    co_await RabbitSkelaton->playToEnd(clip);
}
void RabbitRunning::HideRabbit() {
    stop("act");
    stopTweens(RabbitSkelaton->node());
    RabbitSkelaton->node().setActive(false);
}

// ---- after a good job

void RabbitRunning::GoodJobDance() {
    begin(DancesFrom, GameUIController::TallScreenSize() ? ScaleOnTall : Scale, 6, dance());
}
Routine RabbitRunning::dance() {
    const bool isTall = GameUIController::TallScreenSize();
    moveXTo(RabbitSkelaton->node(), isTall ? DancesAtOnTall : DancesAt, isTall ? 1 : 0.6f);
    co_await seconds(0.1f);
    co_await act("Dance_P");
    for (;;)
        for (const char* clip : {"Dance", "Dance", "Dance_EB"}) co_await act(clip);
}

void RabbitRunning::RabbitMoveAfterGoodJOb() {
    stop("act");
    start("act", danceOff());
}
Routine RabbitRunning::danceOff() {
    RabbitSkelaton->node().order = 6;
    co_await act("Dance_R");
    moveXTo(RabbitSkelaton->node(), LeftOfScreen, 1.565f).ease(Ease::Linear);
    co_await act("Lion_Passing");
    HideRabbit();
}

// ---- behind the stickers

void RabbitRunning::StickerCollectScreenRabit() {
    begin(HidesAt, world().canvasSize().x < NarrowBelow ? ScaleOnNarrow : Scale, 2, lookOut());
}
Routine RabbitRunning::lookOut() {
    Node& rabbit = RabbitSkelaton->node();
    rabbit.setTurn(-40);
    speech_.effect("StickerLaughSound");
    moveTo(rabbit, LooksOutTo, 0.3f).ease(Ease::Linear);
    co_await act("Sticker_Board");
    co_await moveTo(rabbit, HidesAt, 0.5f).ease(Ease::Linear);
    HideRabbit();
}

// ---- past the present

void RabbitRunning::RabbitWithSketing() { begin(SkatesFrom, Scale, 5, skate()); }
Routine RabbitRunning::skate() {
    constexpr float Beyond = -1250, Seconds = 6;
    co_await seconds(0.1f);
    speech_.effect("GiftConfitteSound", 2.1f);
    speech_.effect("GiftHappySound", 2.4f);
    moveXTo(RabbitSkelaton->node(), Beyond, Seconds).ease(Ease::Linear).then([this] { HideRabbit(); });
    for (const char* clip : {"Sketboard_Loop", "Throw_Confetti", "Sketboard_Kick", "Sketboard_Kick", "Sketboard_Loop",
                             "Throw_Confetti", "Sketboard_Kick"})
        co_await act(clip);
}

// With both hands. It stays in the air while she goes on.
void RabbitRunning::throwConfetti() {
    for (const Vec2 hand : Hands) {
        Node* confetti = ParticleSpawner::Instance().Spawn("rabbit_throw_confetti", RabbitSkelaton->node(), hand);
        if (!confetti) return;
        confetti->setScale(1 / Scale);
        confetti->setParent(node());
        confetti->ownOrder = true;
        confetti->order = RabbitSkelaton->node().order;
    }
}

// ---- in three hops from one side to the other

void RabbitRunning::RabbitPassWithJump() { begin(HopsFrom, Scale, 6, hopPast()); }
Routine RabbitRunning::hopPast() {
    for (const float x : HopsTo) {
        RunningRoutine hop = start(act("Jump"));
        co_await seconds(0.19f);
        co_await moveXTo(RabbitSkelaton->node(), x, 0.7f);
        if (x != HopsTo.back()) speech_.effect("DoubleJumpSound");
        co_await hop;
    }
    HideRabbit();
}

} // namespace abacoro
