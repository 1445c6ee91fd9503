// The scooter rolls back through the garden towards the house, to a tune of its own.
#include "core/display/ResolutionDetector.h"
#include "garden/BackGroundMoving.h"
#include "garden/stations/Vehicle.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr Vec2 Deck{2, 36}, Landing{-180, 0};
constexpr float RiderScale = 0.97f, RestSeconds = 1.75f;

// How far from the garden's left end the window stops.
float destination() {
    const ScreenType screen = ResolutionDetector::Instance().screenType;
    const bool isTall =
        screen == ScreenType::Tall || screen == ScreenType::ExtraTall || screen == ScreenType::ExtraTallFold6;
    return (isTall ? 9500 : 8600) - BackGroundMoving::Instance().scrollable();
}

class ScooterActivity : public Vehicle {
public:
    ScooterActivity() : Vehicle(Status::ScooterActivity, RestSeconds) {}

protected:
    Routine act() override {
        board(Deck, RiderScale);
        AudioControlNewCC::Instance().StopContentBackgroundMusic();
        sound("scooter_ride", "Mx_Scooter Ride");
        setOff(destination(), 0);
        co_await play("Scooter/Tk_N_Scooter_Idle_Paddle");
        co_await play("Scooter/Tk_N_Scooter_Idle", 3);
        co_await play("Scooter/Tk_N_Scooter_Idle_EB");
        while (isUnderWay()) co_await play("Scooter/Tk_N_Scooter_Idle");
        co_await getOff(Landing);
    }

    void tidy(bool interrupted) override {
        Vehicle::tidy(interrupted);
        AudioControlNewCC::Instance().StartBackgroundAudioClip();
    }
};

const ComponentType<ScooterActivity> type{"ScooterActivity"};
const Registered<GardenPiece> piece{{.place = 8600, .path = "Templates/Garden/Scooter"}};

} // namespace
} // namespace abacoro::garden
