// Tovik stands on the home screen: he waves when it is first seen, then lives on in a cycle of four breaths and one
// small variety.
#include <array>

#include "hub/life/Pastime.h"
#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {

constexpr std::string_view Greeting = "Front_W_S_Hi";
constexpr std::array<std::string_view, 3> Varieties{"Showing_Alphabets", "Idle_EB", Greeting};
constexpr int BreathsBetween = 3;  // and one more before the next variety
constexpr float QuietVoice = 0.5f; // he stands right beside the child

class LionFigureMainScreenController : public Pastime {
protected:
    void begin() override {
        volume = QuietVoice;
        IdelCount = 0;
        if (isShowIntroLionAnimation) return tovik->play(Greeting);
        OtherObjectCount = 0;
        tovik->play("Idle");
    }
    void end() override { isShowIntroLionAnimation = false; }
    bool isResting() const override { return tovik->current() == "Idle"; }

    void onCompleted(const std::string& clip) override {
        if (clip == Greeting) hasGreeted();
        if (isShowIntroLionAnimation) {
            isShowIntroLionAnimation = false;
            tovik->play("Idle");
        } else if (hasVisitor) {
            tovik->play("Idle");
        } else if (IdelCount == BreathsBetween) {
            ++IdelCount;
            tovik->play(Varieties[std::size_t(++OtherObjectCount) % Varieties.size()]);
        } else {
            IdelCount = IdelCount > BreathsBetween ? 0 : IdelCount + 1;
            tovik->play("Idle");
        }
    }

private:
    int IdelCount = 0, OtherObjectCount = 1;
    bool isShowIntroLionAnimation = true;
};

const ComponentType<LionFigureMainScreenController> type{"LionFigureMainScreenController"};

} // namespace
} // namespace abacoro::hub
