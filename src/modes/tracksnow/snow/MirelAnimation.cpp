// Mirel runs in from the right. On every second visit she greets Tovik with a snowball.
#include "base/Chance.h"
#include "modes/tracksnow/snow/Playmate.h"
#include "stage/scene/Template.h"

namespace abacoro::tracksnow::snow {
namespace {

constexpr const char *Idle = "Mx_N_Idle", *Throw = "Mx_N_Throw_Ball", *Gloat = "Mx_N_Board_Laugh_To_tovik",
                     *Halt = "Mx_N_Run_Right_R", *RunOff = "Mx_N_Run_Left";
constexpr float Outside = 4000, StandsAt = 3000, ThrowsUpTo = 3200, RunSpeed = 200, ExitSpeed = 250;
constexpr float ThrowsAtTovikAfter = 1.2f, StaysAfterHit = 4.5f, BusyThrowing = 2, BusyWhenHit = 5;
constexpr int MissesUntilBored = 2;

class MirelAnimation : public Playmate {
public:
    bool canPlay(bool toThrow) const override {
        return allowInput && isInView(figure_->node()) && (!toThrow || node().anchored().x <= ThrowsUpTo);
    }
    Figure& figure() const override { return *figure_; }

    void HitTansa() override {
        beBusy(BusyThrowing);
        figure_->playInTurn({Throw, "Mx_N_Board_Laugh_To_tovik_2", Idle});
    }

    void HitbyTansa() override {
        if (!allowInput) return;
        beBusy(BusyWhenHit);
        figure_->playInTurn({"Mx_N_Hit_Ball", Gloat, Idle});
    }

protected:
    // The first time she is there already.
    void activated() override {
        if (std::exchange(fromCreation_, false)) return;
        otherHits_ = 0;
        hero().HitSomething.subscribe(*this, &MirelAnimation::DidItHitMe);
        act(MirelRunInside());
    }

    Routine struck() override {
        figure_->playInTurn({"Mx_N_Hit_Ball", RunOff}, true);
        co_await seconds(StaysAfterHit);
        co_await leaveTo(Outside, ExitSpeed);
    }

private:
    Routine MirelRunInside() {
        const bool teases = ++visits_ % 2 == 0;
        isTeasing_ = false;
        node().setAnchored({Outside, node().anchored().y});
        figure_->play("Mx_N_Run_Right", true);
        co_await goTo(StandsAt, RunSpeed);
        isTeasing_ = teases;
        if (!teases) {
            figure_->playInTurn({Halt, Idle});
            co_return beBusy(figure_->length(Halt));
        }
        figure_->playInTurn({Halt, Throw, Gloat, Idle});
        beBusy(figure_->length(Halt) + figure_->length(Throw) + figure_->length(Gloat));
        co_await seconds(ThrowsAtTovikAfter);
        if (hero().allowInput())
            hero().getHit(ThrowType::tovikHitbyMirel, figure_->node().toCanvas()(figure_->point("rightHand")));
    }

    // If Tovik does not answer her snowball, she runs away.
    void DidItHitMe(const Node& hit) {
        if (hit.isInside(node()) || ++otherHits_ != MissesUntilBored || !isTeasing_ || isTarget) return;
        stop("busy");
        allowInput = false;
        figure_->play(RunOff, true);
        act(leaveTo(Outside, RunSpeed));
    }

    Child<Figure> figure_{this, "Figure"};
    int visits_ = drawBetween(0, 9), otherHits_ = 0;
    bool isTeasing_ = false, fromCreation_ = true;
};

const ComponentType<MirelAnimation> type{"MirelAnimation"};

} // namespace
} // namespace abacoro::tracksnow::snow
