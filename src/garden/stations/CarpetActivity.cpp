// The picnic carpet: its paper plane is thrown, loops the loop and flies away. Then a new one lies there.
#include "garden/BackGroundMoving.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr float RiderScale = 0.96f, Leap = 200, LandingHeight = -4;

class CarpetActivity : public Station {
protected:
    Routine act() override {
        seat(node(), spot_->anchored(), RiderScale, order() + 1);
        co_await play("Toy_Garden/Tk_Hanging_R");
        plane_->setActive(false);
        co_await play("Toy_Garden/Tk_Throw_Plane2");
        keepOutOfReach();
        co_await jumpOff({spot_->anchored().x + side() * Leap, LandingHeight});
    }

    void onClipEvent(const std::string& event) override {
        if (event == "Hummmm") sound("Hummmm", "Mx_Hummmm");
        if (event == "Paper_Plane_woohhoooo") sound("Paper_Plane_woohhoooo", "Mx_Paper_Plane_woohhoooo");
        if (event == "Paper_plain_Release") {
            flight_->setActive(true);
            sound("Paper_plain_Release");
        }
    }

    void tidy(bool interrupted) override {
        flight_->setActive(false);
        ReSpawnObjects(*plane_, "TransitionParticle_Plane", interrupted);
    }

private:
    Child<Node> spot_{this, "CarpetPos"}, plane_{this, "PlaneShadow"}, flight_{this, "Flight"};
};

const ComponentType<CarpetActivity> type{"CarpetActivity"};
const Registered<GardenPiece> piece{{.place = 4130, .path = "Templates/Garden/Carpet"}};

} // namespace
} // namespace abacoro::garden
