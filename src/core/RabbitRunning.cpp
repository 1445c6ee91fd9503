#include "core/RabbitRunning.h"

#include "content/AudioManager.h"
#include "core/App.h"
#include "core/ParticleSpawner.h"
#include "core/Rabbit_Gameplay.h"
#include "stage/Template.h"
#include "stage/Tween.h"

namespace abacoro {
namespace {

const ComponentType<RabbitRunning> type{"RabbitRunning"};
const Registered<ScenePart> part{placedScreen(ScenePlace::Characters, "Templates/Scenes/RewardRabbit")};

constexpr float Scale = 28;

} // namespace

void RabbitRunning::started() {
    RabbitSkelaton->clipEvent.subscribe(*this, [this](const std::string&, const std::string& event) {
        if (event == "Confetti_Start") throwConfetti();
    });
}

void RabbitRunning::place(Vec2 at, float scale, int order) {
    Node& rabbit = RabbitSkelaton->node();
    stopTweens(rabbit);
    rabbit.setAnchored(at);
    rabbit.setScale(scale);
    rabbit.setTurn(0);
    rabbit.order = order;
}
void RabbitRunning::play(const char* clip) {
    RabbitSkelaton->clear();
    RabbitSkelaton->set(clip);
}
void RabbitRunning::effect(const char* clip, float delay) {
    start(AudioManager::Instance().PlayClip(sounds().find(clip), delay, SoundType::None));
}
void RabbitRunning::HideRabbit() {
    stop("act");
    stopTweens(RabbitSkelaton->node());
    RabbitSkelaton->node().setActive(false);
}

// ---- behind the stickers

void RabbitRunning::StickerCollectScreenRabit() {
    if (!Rabbit_Gameplay::IsRabbitInScreen()) start("act", lookOut());
}
Routine RabbitRunning::lookOut() {
    constexpr Vec2 BehindBoard{0, 0}, BesideBoard{315, -40};
    Node& rabbit = RabbitSkelaton->node();
    place(BehindBoard, Scale, 2);
    rabbit.setTurn(-40);
    rabbit.setActive(true);
    play("Sticker_Board");
    effect("StickerLaughSound");
    moveTo(rabbit, BesideBoard, 0.3f).ease(Ease::Linear);
    co_await seconds(RabbitSkelaton->length("Sticker_Board"));
    co_await moveTo(rabbit, BehindBoard, 0.5f).ease(Ease::Linear);
    HideRabbit();
}

// ---- past the present

void RabbitRunning::RabbitWithSketing() {
    if (!Rabbit_Gameplay::IsRabbitInScreen()) start("act", skate());
}
Routine RabbitRunning::skate() {
    constexpr float Outside = 920, Beyond = -1250, Seconds = 6;
    place({Outside, -267}, Scale, 5);
    co_await seconds(0.1f);
    RabbitSkelaton->node().setActive(true);
    effect("GiftConfitteSound", 2.1f);
    effect("GiftHappySound", 2.4f);
    moveXTo(RabbitSkelaton->node(), Beyond, Seconds).ease(Ease::Linear).then([this] { HideRabbit(); });
    for (const char* clip : {"Sketboard_Loop", "Throw_Confetti", "Sketboard_Kick", "Sketboard_Kick", "Sketboard_Loop",
                             "Throw_Confetti", "Sketboard_Kick", "Sketboard_Loop"}) {
        play(clip);
        co_await seconds(RabbitSkelaton->length(clip));
    }
}

// With both hands.
void RabbitRunning::throwConfetti() {
    for (const Vec2 hand : {Vec2{3.79f, 5.6f}, Vec2{-2.79f, 7.04f}})
        if (Node* confetti = ParticleSpawner::Instance().Spawn("rabbit_throw_confetti", RabbitSkelaton->node(), hand))
            confetti->setScale(1 / Scale);
}

} // namespace abacoro
