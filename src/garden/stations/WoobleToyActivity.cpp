// The wobble toy: kicked on one visit and punched on the next, it swings back at whoever laughs at it.
#include "garden/BackGroundMoving.h"
#include "garden/SpawnPartilcleControl.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::garden {
namespace {

constexpr float RiderScale = 0.92f, LandingHeight = -40;
constexpr Vec2 Cheek{70, 150}, AboveHead{0, 260}; // of the rider
constexpr float HitsBackAfter = 2.1f;

struct Blow {
    std::string_view state, clip;
    Vec2 lands;  // from the toy's foot
    float after; // the clip's event
};
constexpr Blow Kick{"Kick", "Toy_Garden/Woobly_Toy/Tk_Kick_Left", {-46, 80}, 0.3f};
constexpr Blow Punch{"Punch", "Toy_Garden/Woobly_Toy/Tk_punch_Left", {-36, 110}, 0.23f};

// Where the rider staggers to, from its spot.
struct Stagger {
    float x, after, seconds;
};
constexpr Stagger KnockBack[]{{-30, 0, 0.2f}, {-20, 0.2f, 0.3f}, {-15, 0.5f, 0.2f}};

class WoobleToyActivity : public Station {
protected:
    Routine act() override {
        const Vec2 spot = spot_->anchored();
        seat(node(), spot, RiderScale, order() + 2);
        co_await play("Toy_Garden/Tk_Hanging_R");
        blow_ = blow_ == &Kick ? &Punch : &Kick;
        toy_->play(blow_->state);
        co_await play(blow_->clip);
        for (const Stagger& step : KnockBack)
            moveXTo(body(), spot.x + step.x, step.seconds).ease(Ease::Linear).delay(HitsBackAfter + step.after);
        toy_->play("HitBack");
        co_await play("Toy_Garden/Woobly_Toy/Tk_Laugh_Left");
        keepOutOfReach();
        co_await jumpOff({body().anchored().x + side() * characterActivityOffSet, LandingHeight});
    }

    void onClipEvent(const std::string& event) override {
        SpawnPartilcleControl& effects = SpawnPartilcleControl::Instance();
        if (event == "Tk_Kick_Left_kung_fu") sound("Tk_Kick_Left_kung_fu", "Mx_Kick_Left_kung_fu");
        if (event == "Tk_punch_Left_kung_fu") sound("Tk_punch_Left_kung_fu", "Mx_punch_Left_kung_fu");
        if (event == "Wobble toy Toing") sound("Wobble_toy_Toing");
        if (event == "Wobble toy Tovik Laugh") sound("Wobble_toy_Tovik_Laugh", "Mx_Wobble toy Mx Laugh");
        if (event == "Hehehehehe_Laugh3") sound("Hehehehehe_Laugh3", "Mx_Hehehehehe_Laugh3");
        if (event == "Punch") {
            sound("Punch");
            effects.show("Punch_Hit", toy_->node(), blow_->lands, blow_->after);
        }
        if (event == "Tovik_Dizzy_Effect") {
            sound("Punch_Wobble_toy");
            sound("Tovik_Dizzy_Effect", "Mx_Dizzy_Effect");
            effects.show("TovikDizziness", body(), AboveHead);
            effects.show("Punch_Hit", body(), Cheek);
        }
    }

    void tidy(bool) override {
        toy_->play("Idle");
        SpawnPartilcleControl::Instance().SetInActiveParticle("TovikDizziness");
        SpawnPartilcleControl::Instance().SetInActiveParticle("Punch_Hit");
    }

private:
    Child<Node> spot_{this, "WoobleToypos"};
    Child<Machine> toy_{this, "Toy"};
    const Blow* blow_ = nullptr; // the last one
};

const ComponentType<WoobleToyActivity> type{"WoobleToyActivity"};
const Registered<GardenPiece> piece{{.place = 2700, .path = "Templates/Garden/WoobleToy"}};

} // namespace
} // namespace abacoro::garden
