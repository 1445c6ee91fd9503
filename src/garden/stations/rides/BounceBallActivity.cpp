// The bouncy ball: six bounces, then it slips away from under its rider and pops up again.
#include "garden/BackGroundMoving.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::garden {
namespace {

constexpr Vec2 Top{0, 134}, Landing{150, 5};
constexpr float RiderScale = 0.95f, Shrinking = 0.2f, Growing = 0.3f;
constexpr int Bounces = 6;

class BounceBallActivity : public Station {
protected:
    Routine act() override {
        seat(*saddle_, {0, -10}, RiderScale, order() + 1);
        for (int bounce = 0; bounce < Bounces; ++bounce) {
            if (bounce == 1) sound("Tk_Ball_Jump", "Mx_Ball_Jump"); // has the sounds of all that follow
            ball_->play("Bounce");
            co_await play("Big_Ball/Tk_Ball_Jump");
        }
        seat(node(), Top, RiderScale, frontOrder() + 1, 0);
        scaleTo(ball_->node(), 0, Shrinking).ease(Ease::InBack);
        sound("Tovik_Jump", "Mx_Jump");
        co_await hopDown({side() * Landing.x, Landing.y});
    }

    void onClipEvent(const std::string& event) override {
        if (event != "Play_Audio") return;
        AudioControlNewCC::Instance().SetRandomAudioFromList(isTovik() ? "SkateRampActivity" : "Mx_SkateBoardSounds");
    }

    void tidy(bool) override {
        sound("Ball_Appear_1");
        ball_->play("Rest");
        stopTweens(ball_->node());
        ball_->node().setScale(0);
        takesDrops = false; // nobody can sit down on a ball without size
        scaleTo(ball_->node(), 1, Growing).ease(Ease::OutBack).then([this] { takesDrops = true; });
    }

private:
    Child<Machine> ball_{this, "Hopper"};
    Child<Node> saddle_{this, "Hopper/Body/Saddle"};
};

const ComponentType<BounceBallActivity> type{"BounceBallActivity"};
const Registered<GardenPiece> piece{{.place = 7055, .path = "Templates/Garden/BouncyBall"}};

} // namespace
} // namespace abacoro::garden
