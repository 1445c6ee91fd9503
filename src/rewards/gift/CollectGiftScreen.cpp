// A reward between two rounds: three gift boxes. The child opens one, or one opens by itself, and the toy that comes
// out joins the collection.
#include <array>

#include "base/Chance.h"
#include "base/InputController.h"
#include "base/Lists.h"
#include "core/game/AnimationEventManager.h"
#include "core/game/Demonstration.h"
#include "core/game/HelpingHand.h"
#include "core/game/Hints.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/ScreenManager.h"
#include "data/GameDataManager.h"
#include "rewards/Treasures.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Picture.h"

namespace abacoro::rewards {
namespace {

// Seconds.
constexpr float EntryBlock = 2, TitleAfter = 0.7f, TitleSlide = 0.7f, IdleAfter = 1, IdleApart = 0.5f;
// The hand starts at 5 s and shares the remaining 4.5 s among the three boxes, 1.5 s each, so its
// round ends about when a box opens by itself.
constexpr float HandAfter = 5, OpensItselfAfter = 9.5f, TapBlock = 1, TeaseSet = 0.1f;
constexpr float StoredAfter = 0.9f, ToMiddleAfter = 0.4f, ToMiddle = 0.3f, ShownFor = 7, LeavingTakes = 0.45f;
constexpr float ConfettiAfter = 0.12f, BalloonsAfter = 0.2f, ToyAfter = 1.7f, RaysAfter = 0.4f;
// Places.
constexpr float TitleShown = -60, TitleAway = 200;
constexpr Vec2 StarAt{0, 130}, HandAt{20, 110}, HolderAt{0, 110}, ConfettiAt{0, 66};

// A tap and the timer lead to the same OpenGiftAfterDelay, which sets clickedGiftBox; the other
// methods test that reference to know that the choice is made. From there two strands run side by
// side: the routine stores the toy and leaves by the clock, while the events of the boxes'
// machines bring the box to the middle and let the toy out.
class CollectGiftScreen : public Component {
protected:
    void created() override {
        for (int i = 0; i < int(boxes_.size()); ++i) {
            Node& box = AllBoxParent->need("GiftBox_" + std::to_string(i + 1));
            box.need<Button>().clicked.subscribe(*this, [this, &box] { OnGiftBoxClick(box); });
            boxes_[std::size_t(i)] = box;
        }
    }
    void activated() override {
        AnimationEventManager::OnAnimationEventFire.subscribe(*this, &CollectGiftScreen::OnAnimationEventFire);
        // After a pause the hand and the timer begin again in full, unless a box is already
        // opening.
        world().paused.subscribe(*this, [this](bool isPaused) {
            if (!isPaused && !clickedGiftBox) waitForTap();
        });
    }
    void started() override { start(StartTovikAnimation()); }

private:
    static bool isInGame() { return !Demonstration::isFromDemoScreen; }
    // What moves of a box: its button stays where it is, under the finger.
    static Machine& machineOf(const Node& box) { return box.need<Machine>("Box"); }

    // ---- the boxes come

    Routine StartTovikAnimation() {
        InputController::DisableInputForDelay(EntryBlock);
        // The wait counts from here, not from the moment when taps are let through: those need the
        // 2 s block to be over and the title in place, which takes 1.4 s.
        waitForTap();
        SetToy();
        for (const Ref<Node>& box : boxes_) machineOf(*box).trigger("GiftEntry");
        if (isInGame()) start(tovik().DanceReverse());
        co_await seconds(TitleAfter);
        start("SetIdleState", SetIdleState());
        if (isInGame()) start(tovik().ShowingAlphabats(0));
        co_await moveYTo(*titleHeader, TitleShown, TitleSlide).ease(Ease::OutBack);
        isTitleShown = true;
    }

    void SetToy() {
        toy_ = chooseToy(Toys.owned());
        toyPicture_->setImage(toyPicture(toy_));
    }

    Routine SetIdleState() {
        const auto inTurn = shuffled(boxes_);
        co_await seconds(IdleAfter);
        for (const Ref<Node>& box : inTurn) {
            machineOf(*box).trigger("GiftIdle");
            co_await seconds(IdleApart);
        }
    }

    // ---- one is chosen

    void waitForTap() {
        hand_.hide();
        hints_.after(HandAfter, [this] { return pointAtEach(); });
        // Stopped before it is started anew, so that one timer runs at a time and a tease gives
        // the child the full wait again.
        stop("GiftOpenAfterFiveSeconds");
        start("GiftOpenAfterFiveSeconds", GiftOpenAfterFiveSeconds());
    }

    // No box is the right one.
    Routine pointAtEach() {
        for (const Ref<Node>& box : boxes_)
            co_await hand_.pointAt(box, (OpensItselfAfter - HandAfter) / float(boxes_.size()), HandAt);
    }

    // The wait is 9.5 s, whatever the name says. The box it picks opens at once, without a tease.
    Routine GiftOpenAfterFiveSeconds() {
        co_await seconds(OpensItselfAfter);
        Node& box = *anyOf(boxes_);
        touch(box);
        // Started on its own, since OpenGiftAfterDelay stops the routine of this name; awaited
        // here, it would be cut off with it.
        start(OpenGiftAfterDelay(box));
    }

    void OnGiftBoxClick(Node& GiftBox) {
        if (!InputController::canInput() || !isTitleShown || clickedGiftBox) return;
        touch(GiftBox);
        // teases_ counts shakes as well as jumps. With two behind it, a drawn Jump comes back as
        // None and the box opens.
        const Tease how = chooseTease(teases_);
        start(how == Tease::None ? OpenGiftAfterDelay(GiftBox) : tease(GiftBox, how));
    }

    void touch(Node& box) {
        speech_.effect("Gift_Tap");
        ParticleSpawner::Instance().Spawn("Gift/gift_star", box, StarAt);
        InputController::DisableInputForDelay(TapBlock);
    }

    Routine tease(Ref<Node> box, Tease how) {
        ++teases_;
        waitForTap();
        const Ref<Machine> machine = machineOf(*box);
        machine->set("RandomAnimation", int(how));
        speech_.effect(how == Tease::Jump ? "Gift_Jump" : "Gift_Shake");
        co_await seconds(TeaseSet);
        // The number would stay in the machine otherwise, so it is taken back after 0.1 s; the 1 s
        // block on taps keeps the next tease from falling in between.
        machine->set("RandomAnimation", int(Tease::None));
    }

    // ---- it opens

    Routine OpenGiftAfterDelay(Ref<Node> GiftBox) {
        // Set before all else: from here on further taps and the end of a pause do nothing, and
        // bringToMiddle can rely on it.
        clickedGiftBox = GiftBox;
        stop("GiftOpenAfterFiveSeconds");
        stop("SetIdleState");
        hints_.stop();
        hand_.hide();
        AllBoxParent->interactive = false;
        // Done before the box is triggered, so that the toy is already within the part that moves.
        putToyInto(*GiftBox);
        for (const Ref<Node>& box : boxes_)
            if (box != GiftBox) machineOf(*box).trigger("GiftExit");
        machineOf(*GiftBox).trigger("GiftChosen");
        co_await seconds(StoredAfter);
        // Stored long before the screen closes: 0.9 s after the choice, while the closing comes 7
        // s later.
        GameDataManager::AddGiftsIntoXml(std::to_string(toy_));
        moveYTo(*titleHeader, TitleAway, TitleSlide).ease(Ease::InBack);
        co_await seconds(ShownFor - LeavingTakes);
        trigger(node(), "Leave");
        speech_.effect("SlideSound");
        co_await seconds(LeavingTakes);
        if (isInGame())
            ScreenManager::Instance().OnCloseButtonPressed();
        else
            Demonstration::OnOver.raise();
    }

    void putToyInto(Node& box) {
        holder_->setParent(box.need("Box"), Node::Keep::LocalPlace);
        holder_->setSiblingIndex(1); // over the shadow, behind the paper
        holder_->setAnchored(HolderAt);
        holder_->setActive(true);
    }

    void OnAnimationEventFire(std::string param) {
        // The exchange runs only when the name matches and returns the old value, so the first box
        // to report starts the sound and the others do not.
        if (param == "Entry" && !std::exchange(isEntrySoundPlayed, true)) speech_.effect("Gift_Entry");
        if (param == "Exit_1" && !std::exchange(isOnItsWay_, true)) start(bringToMiddle());
        if (param == "Shake") speech_.effect("Gift_Shake");
        if (param == "Open") start(ToyParticle());
    }

    Routine bringToMiddle() {
        // The middle box is there already and goes on at once; one at the side takes 0.4 s of
        // waiting and 0.3 s of sliding first.
        if (clickedGiftBox != boxes_[1]) co_await moveXTo(*clickedGiftBox, 0, ToMiddle).delay(ToMiddleAfter);
        machineOf(*clickedGiftBox).trigger("GiftShapeBefore");
    }

    Routine ToyParticle() {
        ParticleSpawner& effects = ParticleSpawner::Instance();
        speech_.effect("Gift_Open");
        co_await seconds(ConfettiAfter);
        effects.Spawn("Gift/gift open confetti", *holder_, ConfettiAt);
        co_await seconds(BalloonsAfter);
        effects.Spawn("Gift/giftBalloons_particle", *holder_);
        // The balloons have just been added to the same holder; this puts the toy over them.
        ToyObj->toFront();
        co_await seconds(ToyAfter);
        ToyObj->need<Machine>().trigger("GiftCollect");
        speech_.effect("Gift_Toy");
        if (isInGame()) tovik().GiftCollect();
        co_await seconds(RaysAfter);
        if (Node* rays = effects.Spawn("Gift/gift_back_rays", *ToyObj)) rays->toBack();
    }

    Child<Node> AllBoxParent{this, "Lawn/AllBoxParent"};
    Child<Node> holder_{this, "ToyHolder"};
    Child<Node> ToyObj{this, "ToyHolder/ToyObj"};
    Child<Picture> toyPicture_{this, "ToyHolder/ToyObj/Toy"};
    Child<Node> titleHeader{this, "titleHeader"};
    std::array<Ref<Node>, 3> boxes_;

    Speech speech_{*this};
    Hints hints_{*this};
    HelpingHand hand_{*this};

    int toy_ = 1;
    Ref<Node> clickedGiftBox; // the one that opens
    int teases_ = 0;
    bool isTitleShown = false;
    bool isEntrySoundPlayed = false, isOnItsWay_ = false; // several boxes tell of the same moment
};

const ComponentType<CollectGiftScreen> type{"CollectGiftScreen"};
const Registered<RewardScreen> reward{{.place = 6, .name = "CollectGiftScreen", .invitation = ""}};

} // namespace
} // namespace abacoro::rewards
