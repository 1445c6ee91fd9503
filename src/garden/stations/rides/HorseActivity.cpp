// The rocking horse: at a walk, with a wave, at a gallop, and with no hands.
#include "garden/BackGroundMoving.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr float RiderScale = 0.88f, LandingHeight = -40;

class HorseActivity : public Station {
protected:
    Routine act() override {
        horse_->setActive(false); // the clips bring their own
        seat(node(), horse_->anchored(), RiderScale, order() + 1, 0);
        sound("horse_Voice");
        sound("horse_Loop");
        co_await play("Toy_Garden/Sitting On Horse_Idle");
        co_await play("Toy_Garden/Sitting On Horse_Idle_EB");
        sound("hurray_horse", "Mx_hurray_horse");
        co_await play("Toy_Garden/Sitting On Horse_2");
        co_await play("Toy_Garden/Sitting On Horse_3");
        silence();
        horse_->setActive(true);
        keepOutOfReach();
        co_await hopDown({side() * characterActivityOffSet, LandingHeight});
    }

    void onClipEvent(const std::string& event) override {
        if (event == "Hi i am Tovik") sound(rider().traits().ownName);
        if (event == "Hehehehehe _Balloon_pop") sound("Hehehehehe_Balloon_pop", "Mx_Hehehehehe _Balloon_pop");
    }

    void tidy(bool interrupted) override { ReSpawnObjects(*horse_, "TransitionParticle_Horse", interrupted); }

private:
    Child<Node> horse_{this, "Horse"};
};

const ComponentType<HorseActivity> type{"HorseActivity"};
const Registered<GardenPiece> piece{{.place = 3700, .path = "Templates/Garden/Horse"}};

} // namespace
} // namespace abacoro::garden
