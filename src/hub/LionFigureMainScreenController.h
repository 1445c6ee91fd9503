// Tovik on the home screen: waves when the hub is first seen, then lives on in a cycle of four breaths and one small
// variety. He speaks at the moments that his clips name.
#pragma once

#include <string>

#include "base/Singleton.h"
#include "stage/figure/Figure.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro::hub {

class LionFigureMainScreenController : public Component {
public:
    static inline Ref<LionFigureMainScreenController> Instance; // the first one

    void walkIn();                                                         // from the left; what he does next follows
    void walkOut();                                                        // the same way
    void MainScreenLionIdleAnimation();                                    // begins the cycle
    void MainLionWakeAnimation();                                          // stretches first
    void Lion_IntroductionAnimation() { isShowIntroLionAnimation = true; } // waves after what he does now
    void Lion_StopIntroductionAnimation();
    Routine PlayClip(const SoundClip* clip, float delay);
    bool isMainScreenEnable() const;

    bool isPressedAnyMode = false; // he keeps silent while it is set

protected:
    void created() override;
    void activated() override;
    void deactivated() override;

private:
    void play(std::string_view clip);
    void onCompleted(const std::string& clip);
    void onEvent(const std::string& clip, const std::string& event);
    void idleStep();
    Routine MainWakeAnimation();

    Child<Figure> LionSkeletonView{this, ""};
    Child<SoundSource> voice_{this, ""};
    const SoundClip* LionIntrodSound = sounds().find("Hi i am Tovik");
    const SoundClip* LionLaughSound = sounds().find("LionLaughSound");
    int IdelCount = 0, OtherObjectCount = 1;
    enum class State { Normal, MainWalk, MainIdle } AnimationState = State::Normal;
    bool isShowIntroLionAnimation = true;
};

} // namespace abacoro::hub
