// The swing: four times to and fro, the third with a cheer, then a jump that leaves the empty seat swinging.
#include "garden/BackGroundMoving.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::garden {
namespace {

constexpr Vec2 Seat{0, 22}; // of the rider's feet, from the middle between the posts
constexpr float RiderScale = 0.9f, LandingHeight = -34;

class SwingActivity : public Station {
protected:
    Routine act() override {
        // The clips bring ropes and seat of their own.
        swing_->node().setActive(false);
        seat(node(), Seat, RiderScale, order(), 0);
        co_await play("swing- plane1/Tk_N_Swing_Front_2", 2);
        co_await play("swing- plane1/Tk_N_Swing_Front");
        co_await play("swing- plane1/Tk_N_Swing_Front_2");

        swing_->node().setActive(true);
        swing_->play("Swing");
        body().order = frontOrder() + 1;
        keepOutOfReach();
        co_await hopDown({side() * characterActivityOffSet, LandingHeight});
    }

    void onClipEvent(const std::string& event) override {
        if (event == "Yahoo_2") sound("Yahoo_2", "Mx_Yahoo_2");
    }

    void tidy(bool) override { swing_->node().setActive(true); }

private:
    Child<Machine> swing_{this, "Seat"};
};

const ComponentType<SwingActivity> type{"SwingActivity"};
const Registered<GardenPiece> piece{{.place = 3060, .path = "Templates/Garden/Swing"}};

} // namespace
} // namespace abacoro::garden
