#include "core/game/effects/Celebration.h"

#include <algorithm>

#include "content/sound/BgmusicChange.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/game/ParticleSpawner.h"
#include "stage/widgets/Machine.h"

namespace abacoro {
namespace {

constexpr float WaveStep = 0.18f, WavePause = 1;
constexpr int ConfettiOrder = 8; // over boards and Tovik, beneath the game's frame

Routine hop(std::vector<Ref<Node>> tokens, std::string triggerName) {
    for (;;) {
        for (const Ref<Node>& token : tokens) {
            if (token) trigger(*token, triggerName);
            co_await seconds(WaveStep);
        }
        co_await seconds(WavePause);
    }
}

} // namespace

Routine Celebration::applause(Ref<Node> middle, std::string stars, float cheersAfter) {
    tovik().HappyJump();
    co_await seconds(cheersAfter);
    speech_.effect("audienceSound");
    co_await seconds(0.45f);
    speech_.effect("BoardParticleSound");
    Node* burst = ParticleSpawner::Instance().Spawn(stars, owner_.node());
    if (burst && middle) burst->setPosition(middle->position());
}

void Celebration::party() {
    tovik().LionWhistle();
    confetti();
}

void Celebration::confetti() {
    numberRain();
    owner_.start(BgmusicChange::Instance().TaskComplete23());
}

void Celebration::numberRain() {
    keep(ParticleSpawner::Instance().Spawn("confetti_numbers", owner_.node(), {0, owner_.node().rect().h / 2 + 20}));
}

void Celebration::dance() {
    tovik().DanceAnimationCall_WordProblem();
    isDancing_ = true;
}

void Celebration::confettiCannons() {
    speech_.effect("ConfettiBlast");
    speech_.effect("ConfettiCheersAndClap");
    const Vec2 corner = owner_.node().rect().size() / 2;
    for (const float side : {-1.f, 1.f}) {
        Node* cannon =
            ParticleSpawner::Instance().Spawn("confetti_cannon", owner_.node(), {side * corner.x, -corner.y});
        if (cannon) cannon->setScale({-side, 1});
        keep(cannon);
    }
}

void Celebration::keep(Node* effect) {
    if (!effect) return;
    effect->ownOrder = true;
    effect->order = ConfettiOrder;
    effects_.emplace_back(effect);
}

void Celebration::wave(std::vector<Ref<Node>> tokens, std::string triggerName) {
    owner_.stop("OncompleteWave");
    wave_ = owner_.start("OncompleteWave", hop(std::move(tokens), std::move(triggerName)));
}

// The pool hands a finished effect to whoever asks next, so one that has left the owner is no longer ours.
bool Celebration::isOurs(const Ref<Node>& effect) const { return effect && effect->parent() == &owner_.node(); }

bool Celebration::isOn() const {
    return wave_.runs() || std::ranges::any_of(effects_, [this](const auto& effect) { return isOurs(effect); });
}

void Celebration::end() {
    owner_.stop("OncompleteWave");
    if (std::exchange(isDancing_, false)) BgmusicChange::Instance().StopTaskCompleteWordProblem();
    for (const Ref<Node>& effect : std::exchange(effects_, {}))
        if (isOurs(effect)) ParticleSpawner::Instance().Despawn(effect);
}

} // namespace abacoro
