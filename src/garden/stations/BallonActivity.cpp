// The balloon stand: the visitor pins the first balloon, points at the others until the child has popped them, and
// jumps for joy.
#include "garden/BackGroundMoving.h"
#include "garden/Balloons.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr float RiderScale = 0.88f, LandingHeight = -50, UntilLaugh = 2.5f;

class BallonActivity : public Station {
protected:
    Routine act() override {
        seat(node(), place_->local(), RiderScale, order() - 1);
        co_await play("Toy_Garden/Tk_Hanging_R");
        co_await play("Toy_Garden/Pop balloons/Tk_Look_To_Balloon");
        allPopped_ = false;
        balloons_->FirstBallonpopupAnimation();
        start("cheer", pinAndCheer());
        co_await until([this] { return allPopped_; });
        stopCheering();

        body().order = frontOrder() + 1;
        co_await jumpOff({place_->local().x + side() * characterActivityOffSet, LandingHeight});
    }

    void onClipEvent(const std::string& event) override {
        if (event == "Blink" || event == "Pin_Power_Apper") sound(event);
        if (event == "Pin power touch Object") sound("Pin_power_touch_Object");
        if (event == "Hehehehehe _Balloon_pop") sound("Hehehehehe_Balloon_pop", "Mx_Hehehehehe _Balloon_pop");
        if (event == "Ohh2") sound("Ohh2", "Mx_Ohh2");
        if (event == "Yahhhh1") sound("Yahhhh1", "Mx_Yahhhh1");
    }

    void tidy(bool) override {
        stopCheering();
        balloons_->PopBallonsInBetween();
    }

    void started() override {
        balloons_->allPopped.subscribe(*this, [this] { allPopped_ = true; });
    }
    void frame() override { takesDrops = balloons_->isReady(); }

private:
    Routine pinAndCheer() {
        call("laugh", UntilLaugh, [this] { sound("Wobble_toy_Tovik_Laugh", "Mx_Wobble toy Mx Laugh"); });
        co_await play("Toy_Garden/Pop balloons/Tk_Pinout_&_Pop_Balloon");
        for (;;) {
            co_await play("Toy_Garden/Pop balloons/Tk_Popping_Pointing_Idle");
            co_await play("Toy_Garden/Pop balloons/Tk_Popping_Pointing_To_Idle");
            for (const char* idle : Idles) {
                balloons_->PopAllTheBallons();
                co_await play(idle);
            }
            balloons_->PopAllTheBallons();
        }
    }

    void stopCheering() {
        stop("cheer");
        cancelCalls("laugh");
    }

    static constexpr const char* Idles[]{"Idle", "Idle_EB", "Idle_New"};
    Child<Balloons> balloons_{this, "Balloons"};
    Child<Node> place_{this, "BalloonStandPos"};
    bool allPopped_ = false;
};

const ComponentType<BallonActivity> type{"BallonActivity"};
const Registered<GardenPiece> piece{{.place = 5720, .path = "Templates/Garden/BallonStand"}};

} // namespace
} // namespace abacoro::garden
