// Sounds that belong to a node: one main clip, which the next one replaces, and others over it.
//
//     <SoundSource clip="_easterEggSound" loop="yes" volume="0.2" follows="effects"/>
//
// Switched on it plays its main clip, switched off it is silent.
#pragma once

#include "stage/scene/Component.h"
#include "stage/sound/Sound.h"

namespace stage {

class SoundSource : public Component {
public:
    SoundOutput output{sounds()};

    void setClip(const SoundClip* clip) { output.clip = clip; }
    void play() {
        if (isActive()) output.play();
    }
    SoundId playOnce(const SoundClip* clip, float volume = 1, float delay = 0) {
        return isActive() ? output.playOnce(clip, volume, delay) : 0;
    }
    void stop() { output.stop(); }

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const SoundSource&>(original); }
    void activated() override;
    void deactivated() override;

private:
    bool playsAtOnce_ = true; // plays="no": only when told to
};

} // namespace stage
