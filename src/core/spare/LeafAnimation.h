// A curtain of leaves that rustles shut over the screen, and open again. A screen that wants one puts
// "Templates/Spare/LeafCurtain" into its template.
#pragma once

#include "base/Stage.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro {

class LeafAnimation : public Component {
public:
    // Shut; and open again by itself after so many seconds, if asked to.
    void CloseLeaf(bool openAutimatically = false, float openDelay = 0);
    void OpenLeaf();

private:
    void rustle(const char* sound);

    Child<Node> curtain_{this, "Curtain"};
    Child<Machine> LeafAnimator{this, "Curtain"};
    Child<SoundSource> thisAudioSource{this, ""};
};

} // namespace abacoro
