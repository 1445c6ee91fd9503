// All that sounds in the garden. Callers ask by name; the bank knows the clip, whose voice it sounds on, and when.
// A name without a rule of its own is the clip of that name: Mirel's if it begins with "Mx_", else Tovik's.
#pragma once

#include <map>
#include <string>

#include "base/Bag.h"
#include "base/Singleton.h"
#include "garden/CharacterName.h"
#include "stage/sound/Sound.h"

namespace abacoro::garden {

class AudioControlNewCC : public Singleton<AudioControlNewCC> {
public:
    // Few requests heed the delay or the character; the table in the source file says which.
    void SetSpicificAudio(std::string_view name, float Delay = 0, CharacterName who = CharacterName::Tovik);
    // No clip of a bag comes again before all have been played.
    void SetRandomAudioFromList(std::string_view bag, CharacterName who = CharacterName::Tovik);
    // A clip that belongs to nobody: it is heard wherever the two are. Asked for once more, it starts over.
    void SetThemeBasedAudio(std::string_view name);
    // Ends voices and effects, also those that still wait.
    void StopAudioloop();
    void silence(CharacterName who) { voiceOf(who).source.stop(); } // the other one plays on

    // Only one speaks at a time: whom the child has handled last may cut in, the other keeps quiet meanwhile.
    void giveTheWord(CharacterName who) { hasTheWord_ = who; }
    // While a song with the egg can be heard, who is in view says nothing, not even between its verses.
    void setEggSings(bool heard);

    // The garden's music rests while either of the two has a tune of their own.
    void setOwnTune(CharacterName who, bool plays);
    void StartBackgroundAudioClip();
    void StopContentBackgroundMusic() { BgAudioSource.stop(); }

    // The voice of who is out of view fades away.
    void setInView(CharacterName who, bool inView);
    bool isAudible(CharacterName who) { return voiceOf(who).source.heardVolume() > 0; }
    bool isInView(CharacterName who) const { return who == CharacterName::Tovik ? tovik_.inView : mirel_.inView; }

protected:
    void activated() override;
    void deactivated() override;

private:
    struct Voice {
        SoundOutput source{sounds()};
        bool inView = true, hasOwnTune = false;
        SoundId line = 0; // the last that was spoken
    };
    Voice& voiceOf(CharacterName who) { return who == CharacterName::Tovik ? tovik_ : mirel_; }
    void hushForEgg();
    void playOn(CharacterName who, const SoundClip* clip, float delay = 0);

    SoundOutput soundSwitch_{sounds()}, audioSource{sounds()}, BgAudioSource{sounds()};
    Voice tovik_, mirel_;
    CharacterName hasTheWord_ = CharacterName::Tovik;
    bool eggSings_ = false;
    std::map<std::string_view, Bag<std::string>> bags_; // by request
    std::map<const SoundClip*, SoundId> nobodys_;       // how each was last played
};

} // namespace abacoro::garden
