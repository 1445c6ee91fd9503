// Three gifts change places, and Tovik jumps out of the one that the child opens. Every second time the first try finds
// Mirel instead, and the gifts are shuffled once more. Nobody hides anywhere before a gift is chosen.
#include "base/Chance.h"
#include "base/InputController.h"
#include "content/locale/English.h"
#include "core/game/AnimationEventManager.h"
#include "core/game/Demonstration.h"
#include "core/game/HelpingHand.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/ScreenManager.h"
#include "core/game/animals/Rabbit_Gameplay.h"
#include "data/Keys.h"
#include "house/interludes/Interlude.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::house {
namespace {

// Seconds
constexpr float DanceEnds = 1, StepsOut = 0.5f, GiftsLand = 0.5f, GiftStep = 0.15f, WithoutWords = 1.5f;
constexpr int Swaps = 5;
constexpr float SwapSeconds = 0.5f; // in time with "Gift_ShuffleSound"; faster ones flash
constexpr float HandAfter = 0.07f, HandStays = 1, HandRests = 0.5f;
constexpr float IdleStep = 0.3f, ShakeEvery = 3.6f, OpensByItself = 10;
constexpr float Rises = 0.2f, LidFalls = 0.2f;
constexpr float MirelGrows = 0.24f, MirelStays = 2.5f, MirelShrinks = 0.3f, BeforeNextShuffle = 1.5f;
constexpr float TovikGrowsAfter = 0.1f, TovikStays = 3, TovikShrinks = 0.15f, TovikSinks = 0.3f;
constexpr float GiftsLeave = 2, BeforeGame = 0.5f;

// Places and sizes
constexpr float HopHeight = 210, StandsAt = 45, SinksTo = -40, Tiny = 0.1f, tovikScale = 0.9f;
constexpr Vec2 HandOnGift{0, 120}, BlastAt{0, 198};

class FindTovikGiftScreen : public Interlude {
protected:
    void created() override;
    void activated() override;
    void started() override { start(StartAnimation()); }

private:
    using Gifts = std::vector<Ref<Node>>;

    Routine StartAnimation();
    Routine ShuffleGiftBoxes();
    Routine swap(Ref<Node> over, Ref<Node> under);
    void ShuffleAnimCompletes();

    Routine SetIdleState();
    void ShakeOnIdle();
    Routine showHand();

    void OnGiftBoxClick(Node& gift);
    void open(Node& gift, bool findsMirel);
    void OnAnimationEventFire(std::string name);
    void SetGiftBoxParticles();
    Routine showMirel();
    Routine showTovik();
    Routine SetupExit();

    float PlayClip(const char* line, float delay = 0) { return speech_.say(sounds().find(line), delay); }
    Node& container() const { return clickedGiftBox->need("Body/TovikContainer"); }

    Speech speech_{*this};
    HelpingHand hand_{*this};
    Gifts gifts_;
    Ref<Node> clickedGiftBox;
    Ref<Rabbit_Gameplay> mirel_; // of the game; in Tovik's room there is none
    bool awaitsChoice_ = false;
    bool DoCallMirel = false; // she is in the gift that is tapped next, or has just been
    bool isEntrySoundPlayed = false, isShakeSoundPlayed = false;
    int shakeSoundCounter = 1;
    Child<Machine> party_{this, ""};
    Child<Node> AllBoxParent{this, "Lawn/AllBoxParent"};
};

const ComponentType<FindTovikGiftScreen> type{"FindTovikGiftScreen"};
const Registered<RewardScreen> reward{{.place = 7, .name = "FindTovikGiftScreen"}};

void FindTovikGiftScreen::created() {
    for (Button* button : AllBoxParent->allInChildren<Button>()) {
        gifts_.emplace_back(button->node());
        button->clicked.subscribe(*this, [this, button] { OnGiftBoxClick(button->node()); });
    }
}

void FindTovikGiftScreen::activated() {
    Interlude::activated();
    AnimationEventManager::OnAnimationEventFire.subscribe(*this, &FindTovikGiftScreen::OnAnimationEventFire);
}

// ---- the gifts come, and change places

Routine FindTovikGiftScreen::StartAnimation() {
    mirel_ = node().parent()->getInChildren<Rabbit_Gameplay>();
    DoCallMirel = mirel_ && drawIndex(2) == 0;
    InputController::DisableInput(*this);
    endDance();
    co_await seconds(DanceEnds);
    if (!Demonstration::isFromDemoScreen) tovik().SideStepOutCC();
    party_->trigger("Begin");
    co_await seconds(StepsOut);
    for (std::size_t i = 0; i < gifts_.size(); ++i)
        call("Entry", GiftStep * float(i), [gift = gifts_[i]] { trigger(*gift, "Tovik_Entry"); });
    co_await seconds(GiftsLand);
    co_await seconds(isEnglish() ? PlayClip("IntroVocalSounds") : WithoutWords);
    co_await ShuffleGiftBoxes();
}

Routine FindTovikGiftScreen::ShuffleGiftBoxes() {
    for (const Ref<Node>& gift : gifts_) trigger(*gift, "Gift_Shuffle");
    speech_.effect("Gift_ShuffleSound");
    for (int i = 0; i < Swaps; ++i) {
        const std::size_t stays = std::size_t(drawForShow(0, 2));
        co_await swap(gifts_[(stays + 1) % 3], gifts_[(stays + 2) % 3]);
    }
    for (const Ref<Node>& gift : gifts_) trigger(*gift, "Rest");
    ShuffleAnimCompletes();
}

Routine FindTovikGiftScreen::swap(Ref<Node> over, Ref<Node> under) {
    const float from = over->anchored().x, to = under->anchored().x;
    under->toFront();
    over->toFront();
    moveYTo(over->need("Body"), HopHeight, SwapSeconds / 2).loops(2, true);
    moveXTo(*over, to, SwapSeconds).ease(Ease::InOutSine);
    co_await moveXTo(*under, from, SwapSeconds).ease(Ease::InOutSine);
}

// ---- the child chooses

void FindTovikGiftScreen::ShuffleAnimCompletes() {
    awaitsChoice_ = true;
    InputController::EnableInput();
    start("waiting", SetIdleState());
    if (Storage::getInt(keys::GiftHandSeen) == 0) start("waiting", showHand());
    callEvery("ShakeOnIdle", ShakeEvery, ShakeEvery, [this] { ShakeOnIdle(); });
    call("Autoclick", OpensByItself, [this] { open(*shuffled(gifts_).front(), false); });
}

Routine FindTovikGiftScreen::SetIdleState() {
    for (const Gifts all = shuffled(gifts_); const Ref<Node>& gift : all) {
        co_await seconds(IdleStep);
        trigger(*gift, "Tovik_Idle");
    }
}

void FindTovikGiftScreen::ShakeOnIdle() {
    isShakeSoundPlayed = false;
    const Gifts all = shuffled(gifts_);
    for (const Ref<Node>& gift : {all[0], all[1]}) trigger(*gift, "Tovik_ShakeInIdle");
}

Routine FindTovikGiftScreen::showHand() {
    co_await seconds(HandAfter);
    Storage::set(keys::GiftHandSeen, 1);
    for (;;)
        for (const Gifts all = shuffled(gifts_); const Ref<Node>& gift : all) {
            co_await hand_.pointAt(gift, HandStays, HandOnGift);
            co_await seconds(HandRests);
        }
}

void FindTovikGiftScreen::OnGiftBoxClick(Node& gift) {
    if (isActive() && awaitsChoice_ && InputController::canInput()) open(gift, DoCallMirel);
}

// ---- a gift opens

void FindTovikGiftScreen::open(Node& gift, bool findsMirel) {
    awaitsChoice_ = false;
    stop("waiting");
    cancelCalls();
    hand_.hide();
    InputController::DisableInput(*this);
    Storage::set(keys::GiftHandSeen, 1);
    clickedGiftBox = gift;
    DoCallMirel = findsMirel;
    gift.toFront();
    for (const Ref<Node>& one : gifts_) trigger(*one, one == clickedGiftBox ? "Tovik_Open" : "Rest");
}

void FindTovikGiftScreen::OnAnimationEventFire(std::string name) {
    if (name == "Entry" && !std::exchange(isEntrySoundPlayed, true)) {
        speech_.effect("Gift_Entry");
    } else if (name == "ShakeInIdle" && !std::exchange(isShakeSoundPlayed, true)) {
        speech_.effect("Gift_Shake");
        PlayClip(shakeSoundCounter++ % 2 != 0 ? "Gift_Shake_Haha_1" : "Gift_Shake_Haha_2");
    } else if (name == "Shake") {
        speech_.effect("Box_Tap");
        speech_.effect("Gift_Shake", 0.15f);
    } else if (name == "Open") {
        SetGiftBoxParticles();
        start(DoCallMirel ? showMirel() : showTovik());
    }
}

void FindTovikGiftScreen::SetGiftBoxParticles() {
    ParticleSpawner& effects = ParticleSpawner::Instance();
    if (Node* blast = effects.Spawn("Interludes/rewardBlastEffect", *clickedGiftBox, BlastAt)) blast->toBack();
    effects.Spawn("Interludes/giftBalloons_particle_findtovik", container());
}

Routine FindTovikGiftScreen::showMirel() {
    const Ref<Figure> figure = mirel_->lendTo(container(), {0, 0}, 0);
    speech_.effect("Gift_OpenMirel");
    call("CloseLid", MirelStays, [this] { trigger(*clickedGiftBox, "CloseLid"); });
    co_await moveYTo(figure->node(), StandsAt, Rises).ease(Ease::Linear);
    co_await scaleTo(figure->node(), Rabbit_Gameplay::UsualScale, MirelGrows).ease(Ease::OutBack);
    figure->playInTurn({"R_Saying_No", "Idle"});
    PlayClip("Mirel_NoNo");
    co_await seconds(MirelStays - Rises - MirelGrows + LidFalls);
    speech_.effect("Box_Close");
    co_await scaleTo(figure->node(), 0, MirelShrinks).ease(Ease::Linear);
    mirel_->goHome();
    DoCallMirel = false;
    co_await seconds(BeforeNextShuffle - MirelShrinks);
    co_await ShuffleGiftBoxes();
}

Routine FindTovikGiftScreen::showTovik() {
    host().lendTo(container());
    Figure& figure = host().tovik();
    figure.node().setAnchored({0, 0});
    figure.node().setScale(Tiny);
    figure.playInTurn({"Intro/Tk_Surprise", "Intro/Idle"});
    speech_.effect("Gift_OpenTovik");
    speech_.effect("Cheering");
    PlayClip("Lion_Surprise", 0.3f);
    moveYTo(figure.node(), StandsAt, Rises).ease(Ease::Linear);
    scaleTo(figure.node(), tovikScale, Rises).delay(TovikGrowsAfter).ease(Ease::OutBack);
    co_await seconds(TovikStays);
    co_await SetupExit();
}

Routine FindTovikGiftScreen::SetupExit() {
    trigger(*clickedGiftBox, "CloseLid");
    co_await seconds(LidFalls);
    speech_.effect("Box_Close");
    scaleTo(host().tovik().node(), Tiny, TovikShrinks).ease(Ease::Linear);
    co_await moveYTo(host().tovik().node(), SinksTo, TovikSinks).ease(Ease::Linear);
    host().DisableTovik();
    for (const Ref<Node>& gift : gifts_) trigger(*gift, "Tovik_Exit");
    party_->trigger("End");
    speech_.effect("Box_Close_All");
    co_await seconds(GiftsLeave);
    if (Demonstration::isFromDemoScreen) {
        InputController::EnableInput();
        Demonstration::OnOver.raise();
        co_return;
    }
    host().start(host().moveLionInside());
    co_await seconds(BeforeGame);
    ScreenManager::Instance().OnCloseButtonPressed();
}

} // namespace
} // namespace abacoro::house
