// A chalkboard without a teacher: chalk and duster move by themselves, for as long as it is shown.
#include <cmath>

#include "core/game/Speech.h"
#include "hub/life/DestroyLIne.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::hub {
namespace {

constexpr BoardText ListOfBoardText[] = {{"5<7", 0.1f}, {"5+2=7", 0.1f}, {"1+2=3", 0.07f}, {"4-1=3", 0.07f}};
constexpr float BeforeWriting = 0.1f, BeforeWiping = 4, WipeSeconds = 2.8f, BetweenSums = 10;
constexpr Vec2 Sweep{104, 24};
constexpr float SweepRadians = 30;

class DestroyLIne1 : public Component {
protected:
    void activated() override { start(DrawNumber()); }

private:
    Routine DrawNumber() {
        for (;;) {
            hold(nullptr);
            slate_->CallingAgain();
            co_await seconds(BeforeWriting);
            slate_->chooseSum(ListOfBoardText);
            co_await write();
            hold(nullptr);
            co_await seconds(BeforeWiping);
            co_await wipe();
            hold(nullptr);
            slate_->CallingAgain();
            co_await seconds(BetweenSums - BeforeWiping - WipeSeconds);
        }
    }

    Tween write() {
        hold(Chock.get());
        return move(slate_->writingSeconds(), [this](float share) {
            const int signs = slate_->signsBegun();
            Chock->setAnchored(slate_->writeUpTo(share));
            if (slate_->signsBegun() != signs) Speech(*this).effect("ChockSound1");
        });
    }
    Tween wipe() {
        hold(Duster.get());
        return move(WipeSeconds, [this](float share) {
            Duster->setAnchored(Sweep * Vec2{1 - 2 * share, std::sin(share * SweepRadians)});
            slate_->wipeAt(Duster->anchored());
        });
    }
    Tween move(float seconds, std::function<void(float)> step) {
        return valueTo(slate_->node(), 0, 1, seconds, std::move(step)).ease(Ease::Linear);
    }
    void hold(const Node* tool) {
        stopTweens(slate_->node());
        for (Node* one : {Chock.get(), Duster.get()}) one->setActive(one == tool);
    }

    Child<DestroyLIne> slate_{this, "Slate"};
    Child<Node> Chock{this, "Slate/chowk_piec"}, Duster{this, "Slate/Duster"};
};

const ComponentType<DestroyLIne1> type{"DestroyLIne1"};

} // namespace
} // namespace abacoro::hub
