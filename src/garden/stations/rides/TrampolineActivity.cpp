// The trampoline: twice three jumps, and one more bounce throws the jumper off.
#include "garden/BackGroundMoving.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::garden {
namespace {

constexpr Vec2 Mat{0, 55};
constexpr float RiderScale = 0.88f, LandingHeight = -44;
constexpr int Rounds = 2;

constexpr std::string_view Bounces[]{"Trampoline_Jumping1", "Trampoline_Jumping2"};
constexpr std::string_view Cheers[][2]{{"Trampoline_Jumping_Happy1", "Mx_Trampoline_Jumping_Happy1"},
                                       {"Trampoline_Jumping_Happy2", "Mx_Trampoline_Jumping_Happy2"},
                                       {"Trampoline_Jumping_Happy3", "Mx_Trampoline_Jumping_Happy3"}};

class TrampolineActivity : public Station {
protected:
    void started() override {
        trampoline_->notice.subscribe(
            *this, [this](const std::string&) { sound(Bounces[TrampolineCounter++ % std::size(Bounces)]); });
    }

    Routine act() override {
        seat(node(), Mat, RiderScale, order() + 1);
        co_await play("Toy_Garden/Tk_Hanging_R");
        for (int round = 0; round < Rounds; ++round) {
            trampoline_->play("Tk_Trampoline_3Jump");
            co_await play("Toy_Garden/Tk_Trampoline_3Jump");
        }
        keepOutOfReach();
        trampoline_->play("ThrowOff");
        sound("Tovik_Jump");
        flyOff(LandingHeight, 0.5f).delay(0.3f);
        co_await play("Toy_Garden/Tk_Trampoline_3Jump_To_Idle");
    }

    void onClipEvent(const std::string& event) override {
        if (event != "Play_Audio") return;
        const auto& [toviks, mirels] = Cheers[Counter++ % std::size(Cheers)];
        sound(toviks, mirels);
    }

    void tidy(bool interrupted) override {
        trampoline_->play("Tk_Trampoline_Idle");
        if (interrupted) Counter = 0;
    }

private:
    Child<Machine> trampoline_{this, "Frame"};
    std::size_t TrampolineCounter = 0, Counter = 0; // of bounces and cheers
};

const ComponentType<TrampolineActivity> type{"TrampolineActivity"};
const Registered<GardenPiece> piece{{.place = 1500, .path = "Templates/Garden/Trampoline"}};

} // namespace
} // namespace abacoro::garden
