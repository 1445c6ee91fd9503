// All that sounds in the house goes through here. That is how no two voices ever speak at once, and why the child's
// switches silence everything. Clips are asked for by name, those of the house's pack first.
#pragma once

#include <string_view>

#include "base/Singleton.h"
#include "stage/sound/Sound.h"

namespace abacoro::house {

class TovikRoomAudioController : public Singleton<TovikRoomAudioController> {
public:
    static const SoundClip* find(std::string_view clip);

    // A line, or a sound that takes its place, such as an instrument's: it ends the one before, whoever spoke that.
    void speak(std::string_view clip);
    void hush();
    // Over whatever sounds. A giggle or a call with a voice in it waits a moment for whoever speaks, and is left out
    // if that takes longer.
    void playOnce(std::string_view clip);

    // The tune of a walk or a dance; it ends the one before.
    void PlayClip(std::string_view tune, bool Loop);
    void StopLoopAudio();

protected:
    void activated() override;
    void deactivated() override;

private:
    void say(const SoundClip* clip);
    Routine interject(const SoundClip* clip);

    SoundOutput voice_{sounds()}, effects_{sounds()}, tune_{sounds()};
};

} // namespace abacoro::house
