// Gorvo on a sled that the dog pulls across the snow. A snowball on either makes the dog bolt, and Gorvo falls off.
#include <algorithm>

#include "modes/tracksnow/snow/Playmate.h"
#include "stage/scene/Template.h"
#include "stage/widgets/ViewWatch.h"

namespace abacoro::tracksnow::snow {
namespace {

constexpr const char *Idle = "G1_N_Sit_Idle", *Laugh = "G1_N_Sit_Laugh";
constexpr float LeftEnd = 1136, RightEnd = 3854, SafeUpTo = 2600, WalkSpeed = 40, RunSpeed = 80;
constexpr float FallSeconds = 0.2f, FallDrop = -20, ExitAfter = 3.1f, ExitSeconds = 0.5f, ExitRight = 4000;
constexpr float InSightUpTo = 3320; // he never lands beyond the edge of the screen
constexpr float BusyThrowing = 2, BusyWhenHit = 4;

struct Mishap {
    const char* dogClip;
    float boltsAfter, gorvoFalls;
};
constexpr Mishap GorvoHit{"Dog_HitB_Walk_To_Run", 0, 150}, DogHit{"Dog_HitD_Walk_To_Run", 1.3f, 190};

class GorvoAnimation : public Playmate {
public:
    Node* openToThrow() const override { return canPlay(false) ? Playmate::openToThrow() : nullptr; }
    bool canPlay(bool) const override { return allowInput && watch_->isInView() && node().anchored().x > SafeUpTo; }
    Figure& figure() const override { return *gorvo_; }

    void HitTansa() override {
        beBusy(BusyThrowing);
        gorvo_->playInTurn({"N/G1_N_Throw_Side_Up", Laugh, Idle});
    }

    void HitbyTansa() override {
        if (isTarget) return;
        beBusy(BusyWhenHit);
        gorvo_->playInTurn({evenOdds() ? "N/G1_N_Sit_Hit_Sit_1" : "N/G1_N_Sit_Hit_Sit_2", Laugh, Idle});
    }

protected:
    void created() override {
        Playmate::created();
        seat_ = gorvo_->node().anchored();
        dogTouch_->clicked.subscribe(*this, [this] { throwAt(*dog_, DogHit); });
        watch_->changed.subscribe(*this, [this](bool inView) {
            if (inView && !isTarget) gorvo_->playInTurn({"G1_N_Sit_Wonder", Idle});
        });
        dogSounds_->sounded.subscribe(*this, [this](std::string_view sound) {
            if (sound == "Dog_Run_Snow") puff("Dog_Running_Snow", dog_->node());
        });
    }

    // The first time they are found on their way, in either direction.
    void activated() override {
        const bool isFirst = std::exchange(fromCreation_, false), goesRight = isFirst && evenOdds();
        if (!isFirst) node().setAnchored({RightEnd, node().anchored().y});
        node().setScale({goesRight ? -1.f : 1.f, 1});
        spray_->setActive(false);
        allowInput = true;
        dog_->play("Dog_Walk");
        gorvo_->play(Idle);
        act(leaveTo(goesRight ? RightEnd : LeftEnd, WalkSpeed));
    }

    void deactivated() override {
        Playmate::deactivated();
        stopTweens(gorvo_->node());
        gorvo_->node().setParent(*team_, Node::Keep::LocalPlace);
        gorvo_->node().setAnchored(seat_);
    }

    // Next to Tovik he only laughs.
    void tapped() override {
        if (node().anchored().x <= SafeUpTo && !isTarget) gorvo_->playInTurn({Laugh, Idle});
        throwAt(*gorvo_, GorvoHit);
    }

    Routine struck() override {
        start(fallOff());
        stopTweens(node());
        dog_->playInTurn({mishap_->dogClip, "Dog_Run"});
        co_await seconds(mishap_->boltsAfter);
        spray_->setActive(true);
        dogSounds_->utter(evenOdds() ? "dog_barking_1" : "dog_barking_2");
        co_await leaveTo(LeftEnd, RunSpeed);
    }

private:
    void throwAt(const Figure& one, const Mishap& mishap) {
        if (!openToThrow()) return;
        mishap_ = &mishap;
        beThrownAt(one.node().need("HitPos"));
    }

    Routine fallOff() {
        Node& gorvo = gorvo_->node();
        const bool goesBack = node().anchored().x >= SafeUpTo;
        gorvo.setParent(*node().parent());
        gorvo_->playInTurn({"G1_N_Sit_HitB", goesBack ? "G1_N_Exit_Left" : "G1_N_Exit_Right"});
        const Vec2 from = gorvo.anchored();
        moveTo(gorvo, {std::min(from.x + mishap_->gorvoFalls, InSightUpTo), from.y + FallDrop}, FallSeconds);
        co_await seconds(ExitAfter);
        puff("Tovik_SLider_Snow_1", gorvo);
        moveXTo(gorvo, goesBack ? ExitRight : LeftEnd, ExitSeconds).ease(Ease::Linear);
    }

    Child<Node> team_{this, "FigureParent"};
    Child<Figure> gorvo_{this, "FigureParent/Gorvo"}, dog_{this, "FigureParent/Dog"};
    Child<ViewWatch> watch_{this, "FigureParent/Gorvo"};
    Child<ClipSounds> dogSounds_{this, "FigureParent/Dog"};
    Child<Button> dogTouch_{this, "DogTouch"};
    Child<Node> spray_{this, "GorvoSlider_Running_Snow"};
    const Mishap* mishap_ = &GorvoHit;
    Vec2 seat_;
    bool fromCreation_ = true;
};

const ComponentType<GorvoAnimation> type{"GorvoAnimation"};

} // namespace
} // namespace abacoro::tracksnow::snow
