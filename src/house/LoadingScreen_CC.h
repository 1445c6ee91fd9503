// The meadow that covers the screen for three seconds while a game opens or closes. Tovik hops on it: on a ball, on a
// pogo stick, with a football or into the mud, all four in turn.
#pragma once

#include "base/Bag.h"
#include "stage/figure/Figure.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro::house {

class LoadingScreen_CC : public Component {
public:
    // From the beginning, also while it is still shown for the change before.
    void InitLoadingScreen();

protected:
    void activated() override;
    void frame() override;
    void deactivated() override;

private:
    Routine SetLoadingAnimation();
    void hopped(const std::string& clip, const std::string& event);
    void playSound(const char* sound) const;
    void layOutMud();

    Bag<int> lstLoadingAnimNumbers{{0, 1, 2, 3}};
    int CurrentAnimNumber = 0;
    int count = 0; // which of the two sounds the next hop has

    Child<SoundSource> _src_audio{this, ""};
    Child<Node> _TovikContainer{this, "TovikContainer"};
    Child<Node> mudImage{this, "Land/mudImage"};
    Child<Node> splash_{this, "Land/mudImage/choclate_bowl_splash"};
};

} // namespace abacoro::house
