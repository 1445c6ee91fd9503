// Beside the magic egg: the two sing the happy song, and at the next visit the waving song.
#include "garden/BackGroundMoving.h"
#include "garden/stations/GardenEggControl.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr Vec2 Beside{185, -14}; // of the singer's feet, from those of the egg

class GardenEggActivity : public Station {
protected:
    void started() override {
        egg_->trickChanged.subscribe(*this, [this](bool begun) { takesDrops = !begun; });
    }

    Routine act() override {
        const bool onTheLeft = body().position().x <= node().position().x;
        seat(node(), {onTheLeft ? -Beside.x : Beside.x, Beside.y}, 1, order() + 1);
        silence(); // the song is on the egg's own output
        setOwnTune(true);

        const bool waves = std::exchange(isEggFirstVariationPlayed, false);
        egg_->OnEnterEggFunActivity(waves, rider().characterName());
        if (waves) {
            co_await play("Wave_Jingle/Tk_N_Wave Wave and say hello");
            co_return;
        }
        co_await play("I_am_so_happy_Jingle/Tk_N_I_am_so_happy_01");
        isEggFirstVariationPlayed = true;
        co_await play("I_am_so_happy_Jingle/Tk_N_I_am_so_happy_02");
        co_await play("I_am_so_happy_Jingle/Tk_N_I_am_so_happy_03");
        co_await play("I_am_so_happy_Jingle/Tk_N_I_am_so_happy_04");
        co_await play("I_am_so_happy_Jingle/Tk_N_I_am_so_happy_05_06");
    }

    void onClipEvent(const std::string& event) override {
        if (event == "V00117/Jingle_F/Hehe_Laugh4") egg_->playClip(isTovik() ? "Tovik_Hehe_Laugh4" : "Mx_Hehe_Laugh4");
    }

    void tidy(bool interrupted) override {
        if (interrupted) egg_->TriggerIntruption();
    }

private:
    Child<GardenEggControl> egg_{this, ""};
    bool isEggFirstVariationPlayed = false;
};

const ComponentType<GardenEggActivity> type{"GardenEggActivity"};
const Registered<GardenPiece> piece{{.place = 4615, .path = "Templates/Garden/Egg"}};

} // namespace
} // namespace abacoro::garden
