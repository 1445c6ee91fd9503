// Tansa runs in from the left and stays. Tovik never throws at her: a tap makes Gorvo or Mirel do it, and twice on
// each visit she throws at one of them herself.
#include "modes/tracksnow/snow/Playmate.h"
#include "stage/scene/Template.h"

namespace abacoro::tracksnow::snow {
namespace {

constexpr const char *Idle = "Ta_N_Idle", *Giggle = "Ta_N_After_Hit1_Laugh", *Cheer = "Ta_N_After_Hit2_Laugh";
constexpr float Outside = 2000, StandsAt = 2600, RunSpeed = 200;
constexpr float FirstThrowAfter = 15, NextThrowAfter = 20, WindUp = 1.4f, BallFlies = 0.3f, MirelsBallFlies = 0.2f;
constexpr int OwnThrows = 2;

class TansaAnimation : public CastMember {
public:
    Node* openToThrow() const override { return nullptr; }

protected:
    void activated() override {
        act(TansaRunInside());
        start(AutoHit());
    }

    void tapped() override {
        if (allowInput) act(GetHit());
    }

private:
    // Gorvo comes first.
    Playmate* partner(bool toThrow) const {
        for (const char* name : {"Gorvo", "Mirel"})
            if (Playmate& mate = node().parent()->need<Playmate>(name); mate.canPlay(toThrow)) return &mate;
        return nullptr;
    }

    Routine TansaRunInside() {
        node().setAnchored({Outside, node().anchored().y});
        figure_->play("Ta_N_Run_Left", true);
        co_await goTo(StandsAt, RunSpeed);
        figure_->playInTurn({"Ta_N_Run_Left_R", Idle});
        allowInput = true;
    }

    Routine GetHit() {
        allowInput = false;
        if (const Ref<Playmate> mate = partner(true)) {
            mate->HitTansa();
            co_await seconds(Playmate::ThrowsAfter);
            co_await fly(mate->figure(), "rightHand", hitPos(),
                         mate->node().name() == "Mirel" ? MirelsBallFlies : BallFlies);
            figure_->playInTurn({"Ta_N_Hit_Ball", evenOdds() ? Giggle : Cheer, Idle});
        } else {
            figure_->playInTurn({Giggle, Idle});
            co_await seconds(figure_->length(Giggle));
        }
        allowInput = true;
    }

    Routine AutoHit() {
        co_await seconds(FirstThrowAfter);
        for (int thrown = 0; thrown < OwnThrows;) {
            co_await until([this] { return allowInput; });
            if (partner(false)) {
                ++thrown;
                act(ThrowSnowBallTo());
            }
            co_await seconds(NextThrowAfter);
        }
    }

    Routine ThrowSnowBallTo() {
        allowInput = false;
        const bool showsOff = evenOdds();
        figure_->playInTurn({showsOff ? "Ta_N_Throw_Ball_2" : "Ta_N_Throw_Ball", showsOff ? Cheer : Giggle, Idle});
        co_await seconds(WindUp);
        if (const Ref<Playmate> mate = partner(false)) {
            co_await fly(*figure_, "leftHand", mate->hitPos(), BallFlies);
            mate->HitbyTansa();
        }
        allowInput = true;
    }

    Routine fly(Ref<Figure> thrower, const char* hand, Ref<Node> to, float time) {
        speech.effect("Snow_Whoosh");
        co_await throwBall(thrower->node().toCanvas()(thrower->point(hand)), *to, time);
        speech.effect("Snowball_Hit_Common");
        puff("SnowBalll_Hit", *to);
    }

    Child<Figure> figure_{this, "Figure"};
};

const ComponentType<TansaAnimation> type{"TansaAnimation"};

} // namespace
} // namespace abacoro::tracksnow::snow
