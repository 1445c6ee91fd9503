// The paper plane on its spring: a calm flight or a wild one, as chance has it, and a jump to the grass.
#include "base/Chance.h"
#include "garden/BackGroundMoving.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::garden {
namespace {

constexpr Vec2 Seat{-30, 40}, OverTheWing{-30, 130}, Landing{70, -100};
constexpr float RiderScale = 0.85f;

class PlaneActivity : public Station {
protected:
    Routine act() override {
        seat(*plane_, Seat, RiderScale, order() + 1);
        const bool slow = drawForShow(0, 1) == 1;
        const char* flight = slow ? "swing- plane1/Tk_N_Plane_Slow" : "swing- plane1/Tk_N_Plane_Fast";
        spring_->play(slow ? "Slow" : "Fast");
        co_await play(flight);

        seat(node(), OverTheWing, RiderScale, frontOrder() + 1, 0);
        spring_->play("Empty");
        keepOutOfReach();
        co_await hopDown({side() * Landing.x, Landing.y});
    }

    void onClipEvent(const std::string& event) override {
        if (event == "Plane_Music" || event == "Play_Audio") sound("Plane_Music");
        if (event == "wooohhhh") sound("wooohhhh", "Mx_wooohhhh");
        if (event == "Tk_Laugh_3") sound("Tk_Laugh_3", "Mx_Laugh_3");
        if (event == "Tovik_Jump") sound("Tovik_Jump", "Mx_Jump");
    }

    void tidy(bool interrupted) override {
        if (interrupted) spring_->play("Empty");
    }

private:
    Child<Machine> spring_{this, "Base"};
    Child<Node> plane_{this, "Base/Spring/Plane"};
};

const ComponentType<PlaneActivity> type{"PlaneActivity"};
const Registered<GardenPiece> piece{{.place = 7190, .path = "Templates/Garden/Plane"}};

} // namespace
} // namespace abacoro::garden
