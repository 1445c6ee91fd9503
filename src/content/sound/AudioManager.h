// What the app says and plays, and the child's two switches for it: one for the music, one for everything else.
//
//     start(AudioManager::Instance().PlayClip(ClapSound, 0.2f, SoundType::sfx));
//
// The clip belongs to the component that starts the routine: if that goes inactive before the delay is over, nothing
// plays.
#pragma once

#include <string>

#include "base/Singleton.h"
#include "stage/scene/Event.h"
#include "stage/sound/Sound.h"

namespace abacoro {

enum class SoundType { music, sfx, motivational, None, vocal };

class AudioManager : public Singleton<AudioManager> {
public:
    Event<bool> OnMusicStatusChangedEvent, OnSoundStatusChangedEvent;
    bool MusicStatus = true, SoundStatus = true;

    const SoundClip* buttonClickSound = sounds().find("buttonClickSound");
    const SoundClip* gamePlayClickSound = sounds().find("gamePlayClickSound");

    // The outputs: the main one, effects, voices and praise. Clips overlap on each.
    SoundOutput& audioSource = sounds().channel("main");
    SoundOutput& _SFX = sounds().channel("effects");
    SoundOutput& _Vocals = sounds().channel("voice");
    SoundOutput& _Motivational = sounds().channel("praise");
    SoundOutput& outputOf(SoundType _soundtype);

    // The switch is looked at when the routine starts, not after the delay.
    Routine PlayClip(const SoundClip* CurrentClip, float Delay, SoundType _soundtype);
    void PlayButtonClickSound();
    void PlayGameplayClickSound();

    // For the child who plays, and kept for the next time.
    void SetMusicStatus(bool Status);
    void SetSoundStatus(bool Status);
    // As the child has it stored, whatever rests at the moment.
    static bool isMusicWanted();
    static bool isSoundWanted();
    bool isSoundEnabled() const { return SoundStatus; }
    static bool wasSoundEnabled(); // by the child who played last; known from the first moment
    // Takes over what the present child has chosen, without telling anybody.
    void initAudioStatus();

    // The music is silent while a story is told; the child's switch stays as it is.
    void StopBackgroundMusicinOurStory();
    void StartBackgroundMusicinOurStory();

    // Whether the language spoken shares its voice pack with others.
    bool IsNewLocalizationLanguage() const;

protected:
    void activated() override;

private:
    void OnUserChange(const std::string& obj, bool CanPlayBG);
};

} // namespace abacoro
