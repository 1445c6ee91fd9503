#include "garden/Balloons.h"

#include "garden/AudioControlNewCC.h"
#include "garden/SpawnPartilcleControl.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"

namespace abacoro::garden {
namespace {

const ComponentType<Balloons> type{"Balloons"};

constexpr float PinSeconds = 1.2f, UntilTaps = 0.3f, Patience = 10, BetweenPops = 0.1f;
constexpr float StringSeconds = 1, EmptySeconds = 10, GrowDelay = 0.2f, GrowSeconds = 0.5f;
constexpr Vec2 MiddleOfBunch{0, 170};
constexpr int PopEffects = 3; // so many can be seen at once

Node& pictureOf(const Node& balloon) { return balloon.need("RelaseImage"); }
bool isUp(const Node& balloon) { return pictureOf(balloon).isSwitchedOn(); }

} // namespace

void Balloons::created() {
    for (Button* button : bunch_->allInChildren<Button>()) {
        Ballons.emplace_back(button->node());
        button->clicked.subscribe(*this, [this, balloon = Ballons.back()] { OnBallonButtonClicked(*balloon); });
    }
    letTap(false);
}

void Balloons::letTap(bool on) { bunch_->catchesTouches = on; }

void Balloons::FirstBallonpopupAnimation() {
    if (!isReady()) return;
    state_ = State::InPlay;
    LastballonPopTime = world().clock.game;
    start("pin", pinFirst());
}

Routine Balloons::pinFirst() {
    co_await seconds(PinSeconds);
    PopBallons(*Ballons.front());
    co_await seconds(UntilTaps);
    LastballonPopTime = world().clock.game;
    letTap(true);
}

void Balloons::OnBallonButtonClicked(Node& balloon) {
    if (state_ != State::InPlay || !isUp(balloon)) return;
    LastballonPopTime = world().clock.game;
    PopBallons(balloon);
}

void Balloons::PopAllTheBallons() {
    if (world().clock.game - LastballonPopTime >= Patience) PopBallonsInBetween();
}

void Balloons::PopBallonsInBetween() {
    if (state_ != State::InPlay) return;
    state_ = State::PoppingAll;
    stop("pin");
    letTap(false);
    start(AutopopUpballoonWithDelay());
}

Routine Balloons::AutopopUpballoonWithDelay() {
    for (const Ref<Node>& balloon : Ballons) {
        if (!isUp(*balloon)) continue;
        co_await seconds(BetweenPops);
        PopBallons(*balloon);
    }
    refill();
}

void Balloons::PopBallons(Node& balloon) {
    AudioControlNewCC& bank = AudioControlNewCC::Instance();
    bank.SetRandomAudioFromList("Balloonpop",
                                bank.isInView(CharacterName::Tovik) ? CharacterName::Tovik : CharacterName::Mirel);
    SpawnPartilcleControl::Instance().show("balloon_Pop" + std::to_string(pops_++ % PopEffects + 1), balloon);
    pictureOf(balloon).setActive(false);

    Node& string = *balloon.parent();
    for (const Ref<Node>& other : Ballons)
        if (other->parent() == &string && isUp(*other)) return;
    start(dropString(string));
}

Routine Balloons::dropString(Ref<Node> string) {
    scaleYTo(string->need("Line"), 0, StringSeconds / 3).ease(Ease::InQuad);
    co_await seconds(StringSeconds);
    if (++RopeCount < bunch_->childCount()) co_return;
    refill();
    allPopped.raise();
}

void Balloons::refill() {
    if (std::exchange(state_, State::Growing) == State::Growing) return;
    letTap(false);
    start(SpawnBallonsAgain());
}

Routine Balloons::SpawnBallonsAgain() {
    co_await seconds(EmptySeconds);
    for (const Ref<Node>& balloon : Ballons) {
        pictureOf(*balloon).setActive(true);
        balloon->parent()->need("Line").setScale(1);
    }
    SpawnPartilcleControl::Instance().show("Balloons_Appear", node(), MiddleOfBunch);
    AudioControlNewCC::Instance().SetSpicificAudio("Balloon_Appear_1");
    bunch_->setScale(0);
    scaleTo(*bunch_, 1, GrowSeconds).delay(GrowDelay).ease(Ease::Linear);
    RopeCount = 0;
    state_ = State::Ready;
}

} // namespace abacoro::garden
