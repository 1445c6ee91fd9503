#include "content/sound/OwnMusic.h"

#include "content/sound/AudioManager.h"
#include "content/sound/BgmusicChange.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {

const ComponentType<OwnMusic> type{"OwnMusic"};

// While the music is off the tune only lies ready, and begins when it comes on.
void putOn(const SoundClip* clip, float volume) {
    SoundOutput& output = BgmusicChange::BgSource();
    output.clip = clip;
    output.loop = true;
    output.setVolume(volume);
    if (const AudioManager* audio = AudioManager::existing(); audio && audio->MusicStatus) output.play();
}

} // namespace

void OwnMusic::read(const Attributes& attributes) {
    clip_ = sounds().find(attributes.text("clip"), attributes.pack());
    playsAtOnce_ = attributes.yes("plays", true);
}

void OwnMusic::activated() {
    displaced_ = BgmusicChange::BgSource().clip;
    putOn(clip_, playsAtOnce_ ? 1 : 0);
}

// With the music off nobody has changed the tune on the way out, and this one must not be found lying there later.
void OwnMusic::deactivated() {
    if (BgmusicChange::BgSource().clip == clip_) putOn(displaced_, 1);
}

void OwnMusic::play() { putOn(clip_, 1); }
void OwnMusic::fadeOut(float seconds) { BgmusicChange::BgSource().fadeTo(0, seconds); }

} // namespace abacoro
