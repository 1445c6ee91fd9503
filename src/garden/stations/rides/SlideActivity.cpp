// The slide: a look down from the tower, the way down, and a happy jump at its end.
#include "garden/BackGroundMoving.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr Vec2 Tower{-140, 186}, RunOut{262, -14};
constexpr Vec2 Chute[]{{-70, 174}, {-18, 136}, {24, 90}, {80, 44}, {170, 30}};
constexpr float RiderScale = 0.85f, ToTheTower = 0.1f, Sliding = 0.53f, RunningOut = 0.2f;
constexpr float Slope = -24, Leaning = 0.14f, Flattens = 0.3f; // degrees, and when

class SlideActivity : public Station {
protected:
    Routine act() override {
        seat(node(), Tower, RiderScale, order() + 1, ToTheTower);
        co_await play("Sliding/Tk_N_Slidding_P");

        moveAlong(body(), {std::begin(Chute), std::end(Chute)}, Sliding).ease(Ease::Linear);
        turnTo(body(), Slope, Leaning);
        turnTo(body(), 0, Leaning).delay(Flattens);
        SetSlideActivitySound();
        co_await play("Sliding/Tk_N_Slidding");

        moveXTo(body(), RunOut.x, RunningOut);
        moveYTo(body(), RunOut.y, RunningOut).ease(Ease::InQuad);
        co_await play("Sliding/Tk_N_Slidding_R");
    }

private:
    void SetSlideActivitySound() {
        if (std::exchange(alternateSoundForSlide, !alternateSoundForSlide))
            sound("Tk_Slide_1", "Mx_Slide_1");
        else
            sound("Tk_Slide_2", "Mx_Slide_2");
    }

    bool alternateSoundForSlide = false;
};

const ComponentType<SlideActivity> type{"SlideActivity"};
const Registered<GardenPiece> piece{{.place = 1960, .path = "Templates/Garden/Slide"}};

} // namespace
} // namespace abacoro::garden
