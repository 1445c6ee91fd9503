// The bath tub: a dive into the balls, three armfuls thrown into the air, and a big jump out.
#include "base/Nodes.h"
#include "garden/BackGroundMoving.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::garden {
namespace {

constexpr Vec2 Seat{0, 76};
constexpr float RiderScale = 0.88f, LandingHeight = -56;
constexpr float Rising = 0.3f, Falling = 0.5f; // of the jump out
constexpr int Armfuls = 3;

// The two pairs throw in turn.
constexpr const char* Spouts[2][2]{{"BallContainerLeft", "BallContainerRight"},
                                   {"BallContainerLeft1", "BallContainerRight1"}};

class BathTubeActivity : public Station {
protected:
    Routine act() override {
        seat(node(), Seat, RiderScale, order() + 1);
        tub_->play("BallsMovingInside");
        sound("Tk_Bath_Tube_1time", "Mx_Bath_Tube_1time");
        co_await play("Toy_Garden/Tk_Hanging_R");
        tub_->play("BallsMovingInside");
        co_await play("Toy_Garden/Tk_Bath_Tube");
        do {
            ++AnimCounter;
            co_await play("Toy_Garden/Tk_Bath_Tube_Loop");
        } while (AnimCounter < Armfuls);
        AnimCounter = 0;

        SetBallAnimattion(false);
        SetBallAnimattion(true);
        sound("Tovik_Jump");
        flyOff(LandingHeight, Falling).delay(Rising).onStart([this] { body().order = frontOrder() + 1; });
        co_await play("Toy_Garden/Tk_Trampoline_3Jump_To_Idle");
    }

    void onClipEvent(const std::string& event) override {
        if (event != "Bath _tub_Ball_Animation2") return;
        SetBallAnimattion(std::exchange(isFIRST, !isFIRST));
        AudioControlNewCC::Instance().SetRandomAudioFromList(isTovik() ? "BathTubActivity" : "Mx_BathTubSounds");
    }

private:
    void SetBallAnimattion(bool pair) {
        tub_->play("BallsMovingInside");
        for (const char* spout : Spouts[pair]) showAnew(tub_->node().need(spout));
    }

    Child<Machine> tub_{this, "Tub"};
    int AnimCounter = 0; // armfuls thrown; a bath that was cut short goes on with the next visitor
    bool isFIRST = false;
};

const ComponentType<BathTubeActivity> type{"BathTubeActivity"};
const Registered<GardenPiece> piece{{.place = 7590, .path = "Templates/Garden/Tube"}};

} // namespace
} // namespace abacoro::garden
