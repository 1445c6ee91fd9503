// The voice of the language that the app is in. Most languages have theirs in a content pack; English speaks as long as
// that is not there, and for those that have none.
#pragma once

#include <string>
#include <string_view>

#include "base/Stage.h"
#include "stage/scene/Routine.h"
#include "stage/sound/Sound.h"

namespace abacoro {

class Voice {
public:
    // The clip of that name as the current language speaks it; null if there is none.
    static const SoundClip* LoadAudioFromContentPack(std::string_view _audioClip);
    static bool isEnglish();
    // Whether the clips of a language end in "_" and its code.
    static bool IsNewLanguage(std::string_view langCode);

    // ---- another language
    static constexpr const char* englishsound_en = "englishsound_en";
    // The pack that speaks a language; the English one for those that have none.
    static std::string GetContentPackNameFromCountryCode(std::string_view countryCode);
    static bool isThere(std::string_view code);
    // Fetches the voice of a language before all other packs. Afterwards it is there, or could not be had.
    static Routine fetch(std::string code);
    // From now on the app is in this language, also after its next start.
    static void speak(const std::string& code);
    // The same, before the app has started.
    static void remember(const std::string& code);
    // At the start: sees to it that the language of the last time has its voice, now or later.
    static void begin();

    // ---- the language that was chosen from the list on the first launch, when its voice comes late
    static std::string FirstLaunchDownloadingBundle();            // its code; "N/A" if there is none
    static void noteFirstLaunchLanguage(const std::string& code); // empty for none
    // Its voice has come, and it has not been offered yet ("PreferedLangugaeDownloadedPopup" does).
    static bool IsLanguageReady();
    static void noteReadyLanguage(const std::string& code);
    static void ForgetReadyLanguage();

private:
    static void changeOverFromOldVoice();
};

} // namespace abacoro
