#include "house/spare/LineUp.h"

#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::house {
namespace {

const ComponentType<LineUp> type{"LineUp"};

constexpr float LightAfter = 0.2f, FirstAfter = 0.3f, Lingers = 0.5f, Moves = 0.5f, FlickersAfter = 0.3f, Fades = 0.3f;
constexpr float WavesAfter = 0.5f, SpeaksAfter = 0.3f;
constexpr Vec2 LightOnBaby{1, 1.08f};
constexpr float LightGrows = 0.35f;

// The seconds for which one waves on after the last word, and then rests.
struct Ending {
    float waves, rests;
};
constexpr Ending Usual{0.2f, 0.2f}, OfBaby{-0.5f, 0.35f};

} // namespace

void LineUp::read(const Attributes& attributes) { isFamily_ = attributes.yes("family"); }

// The last visit may have been broken off anywhere.
void LineUp::activated() {
    stopTweens(*_SpotLight);
    _SpotLight->setScale(1);
    _SpotLight->setOpacity(0);
}

Routine LineUp::introduceAll() {
    const std::vector<Greeter*> found = node().allInChildren<Greeter>();
    const std::vector<Ref<Greeter>> members(found.begin(), found.end());
    co_await seconds(LightAfter);
    _SpotLight->setAnchored({members.front()->node().anchored().x, 0});
    _SpotLight->setOpacity(1);
    trigger(*_SpotLight, "OnSpotLight_fade");
    _src_audio->playOnce(sounds().find("_lightFocus"));
    co_await seconds(FirstAfter);
    for (std::size_t i = 0; i < members.size(); ++i) {
        const bool isBaby = isFamily_ && i + 1 == members.size();
        if (i > 0) {
            co_await seconds(Lingers);
            members[i - 1]->hideName();
            co_await MoveSpotLightToOthercharacter(members[i], isBaby);
        }
        co_await greet(members[i], isBaby);
    }
    trigger(*_SpotLight, "Reset");
    co_await fadeTo(*_SpotLight, 0, Fades);
    OnFinished.raise();
}

Routine LineUp::MoveSpotLightToOthercharacter(Ref<Greeter> next, bool isBaby) {
    if (isBaby) scaleTo(*_SpotLight, LightOnBaby, LightGrows);
    moveXTo(*_SpotLight, next->node().anchored().x, Moves).ease(Ease::OutBack);
    co_await seconds(FlickersAfter);
    trigger(*_SpotLight, "OnSpotLightMove");
    co_await seconds(Moves - FlickersAfter);
}

Routine LineUp::greet(Ref<Greeter> member, bool isBaby) {
    const Ending ending = isBaby ? OfBaby : Usual;
    if (!isFamily_) member->showName();
    co_await seconds(WavesAfter);
    if (isFamily_) member->showName();
    member->wave();
    co_await seconds(SpeaksAfter);
    _src_audio->playOnce(member->voice());
    co_await seconds(lengthOf(member->voice()) + ending.waves);
    member->stopWaving();
    co_await seconds(ending.rests);
}

} // namespace abacoro::house
