// The football: three bounces, a shot, and a goal.
#include "garden/BackGroundMoving.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::garden {
namespace {

constexpr Vec2 Spot{-150, 0};
constexpr float RiderScale = 0.94f, ToviksLeap = -100, MirelsLeap = 200;
constexpr int Bounces = 3;

class FootballActivity : public Station {
protected:
    Routine act() override {
        touches_ = 0;
        ball_->setActive(false); // the clip brings its own
        seat(node(), Spot, RiderScale, order() + 1);
        co_await play("Toy_Garden/Tk_Football_Kick");
        co_await jumpOff(Spot + Vec2{isTovik() ? ToviksLeap : MirelsLeap, -5});
    }

    void onClipEvent(const std::string& event) override {
        if (event == "Trampoline_Jumping_Happy2") sound("Trampoline_Jumping_Happy2", "Mx_Trampoline_Jumping_Happy2");
        if (event == "Tk_Football_Kick_Laugh") sound("Tk_Football_Kick_Laugh", "Mx_Football_Kick_Laugh");
        if (event != "Play_Audio") return;
        if (++touches_ <= Bounces) return sound("Ball_Bounce");
        sound("Ball_Kick");
        goal_->play("Hit");
    }

    void tidy(bool interrupted) override { ReSpawnObjects(*ball_, "TransitionParticle_FootBall", interrupted); }

private:
    Child<Node> ball_{this, "FootBall"};
    Child<Machine> goal_{this, "Goal"};
    int touches_ = 0;
};

const ComponentType<FootballActivity> type{"FootballActivity"};
const Registered<GardenPiece> piece{{.place = 3155, .path = "Templates/Garden/FootBall"}};

} // namespace
} // namespace abacoro::garden
