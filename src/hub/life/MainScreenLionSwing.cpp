// Tovik on the swing: he blinks after every second swing, and waves after every second blink. Once in a run of the app
// he welcomes the child.
#include "hub/life/Pastime.h"
#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {

constexpr int SwingsToABlink = 2, BlinksToAWave = 2;

class MainScreenLionSwing : public Pastime {
public:
    MainScreenLionSwing() : Pastime("Scenery/Tovik") {}

protected:
    void begin() override {
        SwingCount = EyeBlickCount = 0;
        tovik->play("Swing");
    }
    bool isResting() const override { return tovik->current() != "Swing_Hi"; }

    void onCompleted(const std::string& clip) override {
        if (clip == "Swing_Hi") hasGreeted();
        if (hasVisitor) return tovik->play("Swing");
        if (EyeBlickCount == BlinksToAWave) {
            EyeBlickCount = 0;
            speak("Hi");
            return tovik->play("Swing_Hi");
        }
        if (clip != "Swing" || ++SwingCount < SwingsToABlink) return tovik->play("Swing");
        SwingCount = 0;
        // A welcome that cannot be heard now is kept for later.
        if (!IsGameLoadFirstTime && speak("GladUrHere")) {
            IsGameLoadFirstTime = true;
            return tovik->play("Swing_Hi");
        }
        ++EyeBlickCount;
        tovik->play("Swing_EB");
    }

private:
    int SwingCount = 0, EyeBlickCount = 0;
    bool IsGameLoadFirstTime = false; // the welcome has been given
};

const ComponentType<MainScreenLionSwing> type{"MainScreenLionSwing"};

} // namespace
} // namespace abacoro::hub
