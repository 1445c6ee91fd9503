// Tovik at the chalkboard: he writes a sum, shows it, rests beside it and wipes it off; then comes the next, or first
// his greeting if that is due. He always stands before the empty part of the slate, so in languages that run from right
// to left all of it is mirrored.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/locale/ArabicLanguageController.h"
#include "hub/life/DestroyLIne.h"
#include "hub/life/HubVoice.h"
#include "hub/life/Pastime.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::hub {
namespace {

constexpr BoardText ListOfBoardText[] = {{"1+2=3", 0.06f}, {"5+2=7", 0.093f}, {"4-1=3", 0.06f}, {"5-3=2", 0.06f}};
constexpr float BeforeWriting = 0.1f, ReachSeconds = 0.25f, WipeSeconds = 2.8f, WalkBackSeconds = 1.1f;
constexpr float BetweenSums = 11.3f; // from the last stroke of one to the beginning of the next
constexpr float ArmsLength = 128;    // from his middle to what he holds
constexpr float KeepingUp = 5;       // how briskly he follows his hand, a second
constexpr Vec2 Sweep{104, 24};       // of the duster, to each side of the slate's middle
constexpr float Sweeps = 5;

class MainScreenLionFigure : public Pastime {
protected:
    void prepare() override {
        const float size = node().scale().y;
        node().setScale({ArabicLanguageController::direction() * size, size});
        end();
        slate_->CallingAgain();
    }
    void begin() override { start(teach()); }
    void end() override {
        letGo();
        isResting_ = false;
    }
    bool isResting() const override { return isResting_; }
    void onCompleted(const std::string& clip) override {
        if (clip == "M_M_B_1") tovik->play("M_M_B_2", true);
        if (clip == "M_M_B_4") tovik->play("M_M_B_3", true);
    }

    // After the tweens, so that the tool is where the slate has it in this very frame.
    void animate(float seconds) override {
        if (tool_.empty()) return;
        Node& body = tovik->node();
        const float x = mix(body.anchored().x, standFor(toolAt_), std::min(1.f, KeepingUp * seconds));
        body.setAnchored({x, body.anchored().y});
        tovik->place(tool_, between(slate_->node(), body)(toolAt_));
    }

private:
    Routine teach() {
        for (;;) {
            co_await DrawNumber();
            co_await present();
            co_await wipe();
            if (!isGreetingDue()) continue;
            co_await tovik->playToEnd("M_M_Hi");
            hasGreeted();
        }
    }

    Routine DrawNumber() {
        co_await seconds(BeforeWriting);
        slate_->chooseSum(ListOfBoardText);
        tovik->play("M_M_B_1");
        co_await moveXTo(tovik->node(), standFor(slate_->beginning()), tovik->length("M_M_B_1")).ease(Ease::InOutSine);
        co_await reach("chalk", slate_->beginning());
        co_await write();
    }

    Tween write() {
        return move(slate_->writingSeconds(), [this](float share) {
            const int signs = slate_->signsBegun();
            toolAt_ = slate_->writeUpTo(share);
            if (slate_->signsBegun() != signs) hubEffect(*this, "ChockSound1");
        });
    }

    // The sum stands for as long as there is time: a child of four reads slowly.
    Routine present() {
        const auto isAlone = [this] { return !hasVisitor; };
        const float wiping = tovik->length("M_M_B_4") + ReachSeconds + WipeSeconds + WalkBackSeconds;
        tovik->play("M_M_B_Present");
        letGo();
        moveXTo(tovik->node(), home(), ReachSeconds);
        co_await seconds(tovik->length("M_M_B_Present"));
        tovik->play("Idle", true);
        isResting_ = true;
        co_await seconds(BetweenSums - tovik->length("M_M_B_Present") - wiping);
        co_await until(isAlone);
        isResting_ = false;
    }

    Routine wipe() {
        co_await tovik->playToEnd("M_M_B_4");
        co_await reach("duster", {Sweep.x, 0});
        dust_->setActive(true);
        hubEffect(*this, "DusterSound");
        co_await sweep();
        slate_->CallingAgain();
        call("letGo", 0, [this] { letGo(); }); // once the walk has taken the arm over
        co_await walkTo(home(), WalkBackSeconds);
        tovik->play("Idle", true);
    }

    Tween sweep() {
        return move(WipeSeconds, [this](float share) {
            toolAt_ = Sweep * Vec2{1 - 2 * share, std::sin(share * Sweeps * 2 * std::numbers::pi_v<float>)};
            slate_->wipeAt(toolAt_);
        });
    }

    // Takes a prop over from the clip, and brings it to a point of the slate.
    Tween reach(std::string_view tool, Vec2 to) {
        tool_ = tool;
        const Vec2 from = toolAt_ = between(tovik->node(), slate_->node())(tovik->point(tool));
        return move(ReachSeconds, [this, from, to](float share) { toolAt_ = mix(from, to, share); });
    }
    void letGo() {
        if (!tool_.empty()) tovik->release(tool_);
        tool_ = {};
        dust_->setActive(false);
    }
    Tween move(float seconds, std::function<void(float)> step) {
        return valueTo(tovik->node(), 0, 1, seconds, std::move(step)).ease(Ease::Linear);
    }

    float standFor(Vec2 onSlate) const {
        return std::min(home(), between(slate_->node(), node())(onSlate).x + ArmsLength);
    }
    static Affine between(const Node& from, const Node& to) { return to.toCanvas().inverse() * from.toCanvas(); }

    Child<DestroyLIne> slate_{this, "Scenery/Slate"};
    Child<Node> dust_{this, "Tovik/chowk_duster_smoke"};
    std::string_view tool_; // the prop that is led, if any
    Vec2 toolAt_;           // on the slate
    bool isResting_ = false;
};

const ComponentType<MainScreenLionFigure> type{"MainScreenLionFigure"};

} // namespace
} // namespace abacoro::hub
