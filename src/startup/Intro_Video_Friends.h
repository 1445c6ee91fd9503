// Tovik, Mirel, Gorvo and Tansa say who they are, in one of two ways, and make room for the logo, behind
// which the main scene comes.
#pragma once

#include <array>
#include <string>

#include "base/Stage.h"
#include "stage/figure/Figure.h"
#include "stage/widgets/Picture.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro::startup {

class Intro_Video_Friends : public Component {
public:
    int videoId = 1; // 1 or 2
    Routine StartVideoAnimations();
    // They make room at once, in the middle of a word.
    void end();

protected:
    void created() override;

private:
    void sound(const char* clip, float volume = 1, float delay = 0);
    void ResolutionDetector_OnResolutionChangedEvent();
    void LionAnimationsCompleteCallbacks();
    void OnLoadingAnimationCompletes();

    bool isOver_ = false;
    Child<Node> Ground{this, "Ground"}, mainContent{this, "mainContent"}, _imgLogo{this, "Logo"};
    Child<Node> progressBar{this, "progressBar"};
    Child<SoundSource> voice_{this, "mainContent"};
    Child<Figure> Tovik{this, "mainContent/Char_3/Tovik"}, Mirel{this, "mainContent/Char_2/Mirel"};
    Child<Figure> Gorvo{this, "mainContent/Char_4/Gorvo"}, Tansa{this, "mainContent/Char_1/Tansa"};
    std::array<Child<Node>, 4> Char_{{{this, "mainContent/Char_1"},
                                      {this, "mainContent/Char_2"},
                                      {this, "mainContent/Char_3"},
                                      {this, "mainContent/Char_4"}}};
    std::array<Child<Picture>, 3> image_{
        {{this, "mainContent/Image_1"}, {this, "mainContent/Image_2"}, {this, "mainContent/Image_3"}}};
};

} // namespace abacoro::startup
