#include "modes/tracksnow/snow/Acting.h"

#include "base/Chance.h"
#include "base/Lists.h"
#include "content/sound/AudioManager.h"
#include "core/game/ParticleSpawner.h"
#include "stage/base/Reading.h"
#include "stage/scene/Template.h"

namespace abacoro::tracksnow::snow {
namespace {

const ComponentType<IdleRotation> rotationType{"IdleRotation"};
const ComponentType<ClipSounds> soundsType{"ClipSounds"};

constexpr int LoopsBeforeVariant = 4; // after the first
constexpr std::string_view SoundFolder = "Snow mode/", TansaSounds = "Tansa_";

// What flies is kept in the nearest "Air": that of the hill moves with the view, that of the row does not.
Node& airAround(const Node& node) {
    const Node* outer = &node;
    while (outer->parent() && !outer->find("Air")) outer = outer->parent();
    return outer->need("Air");
}

} // namespace

bool evenOdds() { return drawIndex(2) == 1; }
bool isInView(const Node& node) { return node.isShown() && node.canvasRect().overlaps(world().canvas().rect()); }

void puff(std::string_view effect, const Node& at, Vec2 offset) {
    Node& air = airAround(at);
    ParticleSpawner::Instance().Spawn("Snow/" + std::string(effect), air,
                                      air.toCanvas().inverse()(at.position()) + offset);
}

// Every throw has a ball of its own, so that none is taken out of the air by the next.
Tween throwBall(Vec2 from, Node& to, float seconds) {
    Node* ball = spawn("Templates/Snow/SnowBall", airAround(to));
    if (!ball) return {};
    ball->setPosition(from);
    const auto fly = [ball, from, &to](float share) { ball->setPosition(mix(from, to.position(), share)); };
    return valueTo(*ball, 0, 1, seconds, fly).ease(Ease::Linear).thenDestroy();
}

void IdleRotation::read(const Attributes& attributes) {
    base_ = attributes.text("base");
    variants_ = wordsOf(attributes.text("variants"));
}

void IdleRotation::activated() {
    countAnew();
    figure_->clipCompleted.subscribe(*this, &IdleRotation::goOn);
}

void IdleRotation::goOn(const std::string& ended) {
    if (ended == base_) {
        const bool varies = count_++ >= LoopsBeforeVariant;
        if (varies) countAnew();
        figure_->play(varies ? anyOf(variants_) : base_);
    } else if (has(variants_, ended)) {
        figure_->play(base_);
        variantEnded.raise();
    }
}

void ClipSounds::activated() {
    figure_->clipEvent.subscribe(*this, [this](const std::string&, std::string_view event) {
        if (event.starts_with(SoundFolder))
            utter(event.substr(SoundFolder.size()));
        else if (event.starts_with(TansaSounds))
            utter(event);
    });
}

void ClipSounds::utter(std::string_view name) {
    if (!AudioManager::Instance().SoundStatus || !isInView(node())) return;
    const SoundClip* clip = sounds().find(name);
    if (!clip || clip->speakers.empty())
        speech_.effect(name);
    else if (!Speech::isSpeaking())
        speech_.say(clip);
    sounded.raise(name);
}

} // namespace abacoro::tracksnow::snow
