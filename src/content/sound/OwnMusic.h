// The tune of a game that brings its own.
//
//     <OwnMusic clip="BG music"/>        with plays="no" the screen is without music until play()
//
// While its node is on, it stands in the place of the app's tune on the one music output. So it follows the child's
// switch, waits behind the meadow and rests while the app is put away, and two tunes are never heard at once.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Component.h"
#include "stage/sound/Sound.h"

namespace abacoro {

class OwnMusic : public Component {
public:
    void play(); // from its beginning
    void fadeOut(float seconds);

    void read(const Attributes& attributes) override;

protected:
    void activated() override;
    void deactivated() override;

private:
    const SoundClip *clip_ = nullptr, *displaced_ = nullptr;
    bool playsAtOnce_ = true;
};

} // namespace abacoro
