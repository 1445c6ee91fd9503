#include "garden/AudioControlNewCC.h"

#include <algorithm>

#include "content/packs/AssetDeliveryController.h"
#include "content/sound/AudioManager.h"
#include "data/GameDataManager.h"
#include "stage/base/Log.h"
#include "stage/base/Probe.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

const ComponentType<AudioControlNewCC> type{"AudioControlNewCC"};

constexpr float FadeSeconds = 0.25f;

const SoundClip* clipNamed(std::string_view name) {
    return sounds().find(name, AssetDeliveryController::TovikGardenBundle);
}

// On whose source a request sounds.
enum class On { Tovik, Mirel, Asker, FirstInView, EachInView };
constexpr float AsAsked = -1;

// A request with several rows plays them all.
struct Rule {
    std::string_view request;
    On on;
    std::string_view clip = {}; // if it is not called like the request
    float delay = 0;

    const SoundClip* sound() const { return clipNamed(clip.empty() ? request : clip); }
};
constexpr Rule Rules[]{
    {"lets_go_Starting", On::Tovik, "lets go_Starting", 0.1f},
    {"Tovik_Entry_In_Garden", On::Tovik, "Tovik_Entry In Garden"},
    {"Hi_i_am_Tovik", On::Tovik, "Hi i am Tovik"},
    {"Hehehehehe_Balloon_pop", On::Tovik, "Hehehehehe _Balloon_pop"},
    {"Wobble_toy_Tovik_Laugh", On::Tovik, "Wobble toy Tovik Laugh", AsAsked},
    {"Tk_Bath_Tube_1time", On::Tovik, {}, 0.1f},
    {"Car_Horn_1", On::Tovik},
    {"Car_Horn_1", On::Tovik, "I love My Car_Ring_Done", 2},

    {"yes_Tovik _MIREL", On::Mirel},
    {"Mx_Hi_i_am_Mirel", On::Mirel, "Mx_Hi i am Mirel"},
    {"Mx_Whoa This car is amazing", On::Mirel, "Car_Horn_1"},
    {"Mx_Whoa This car is amazing", On::Mirel, {}, 2},

    {"BgPianoSound1", On::Asker, "keyboard_music_1"},
    {"BgPianoSound2", On::Asker, "keyboard_music_2"},
    {"Plane_Music", On::Asker},
    {"Radio_Dance", On::Asker, "1_Tk_Dance_Put_Your_Hands_To_Roll_Over"},
    {"horse_Voice", On::Asker},
    {"horse_Loop", On::Asker, {}, AsAsked},
    {"Tovik_Jump", On::Asker},
    {"Trampoline_Jumping1", On::Asker},
    {"Trampoline_Jumping2", On::Asker},
    {"Paper_plain_Release", On::Asker},
    {"Mouth_Swoosh", On::Asker},
    {"Blink", On::Asker},

    {"Ball_Appear_1", On::FirstInView},
    {"Balloon_Appear_1", On::FirstInView},
    {"Car_Change", On::FirstInView},
    {"Lag_1", On::FirstInView},
    {"Lag_2", On::FirstInView},
    {"Pin_Power_Apper", On::FirstInView},
    {"Pin_power_touch_Object", On::FirstInView, "Pin power touch Object"},
    {"Punch", On::FirstInView},
    {"Punch_Wobble_toy", On::FirstInView},

    {"Ball_Bounce", On::EachInView},
    {"Ball_Kick", On::EachInView},
    {"Car_Start", On::EachInView, "Car Start"},
    {"Car_Engine_loop", On::EachInView, {}, AsAsked},
    {"Wobble_toy_Toing", On::EachInView, "Wobble toy Toing"},
};

// A request for any of several clips, whose names are the stem with 1, 2, 3 … behind it.
struct Choice {
    std::string_view request;
    On on;
    std::string_view stem;
    int count;
    std::string_view further = {};
};
constexpr Choice Choices[]{
    {"Balloonpop", On::Asker, "Balloon_pop_", 3, "Balloon_pop"},
    {"PianoActivity", On::Asker, "Keyboard_Key_W_", 8},
    {"BathTubActivity", On::Tovik, "Bath_Tub_Happy", 5},
    {"Mx_BathTubSounds", On::Mirel, "Mx_Bath_Tub_Happy", 5},
    {"SkateRampActivity", On::Tovik, "WooHoo", 5},
    {"Mx_SkateBoardSounds", On::Mirel, "Mx_WooHoo", 5},
    {"TovikpickUpSounds", On::Tovik, "Tovik_Pick_up_Happy", 5},
    {"Mx_pickUpSounds", On::Mirel, "Mx_Pick_up_Happy", 5},
};

std::vector<std::string> clipsOf(const Choice& choice) {
    std::vector<std::string> clips;
    for (int number = 1; number <= choice.count; ++number)
        clips.push_back(std::string(choice.stem) + std::to_string(number));
    if (!choice.further.empty()) clips.emplace_back(choice.further);
    return clips;
}

bool soundsOn(On on, CharacterName voice, CharacterName asker, const AudioControlNewCC& bank) {
    const bool isTovik = voice == CharacterName::Tovik;
    switch (on) {
    case On::Tovik:
        return isTovik;
    case On::Mirel:
        return !isTovik;
    case On::Asker:
        return isTovik == (asker == CharacterName::Tovik);
    case On::FirstInView:
        return isTovik == bank.isInView(CharacterName::Tovik);
    case On::EachInView:
        return bank.isInView(voice);
    }
    return false;
}

constexpr CharacterName Both[]{CharacterName::Tovik, CharacterName::Mirel};

// For plays: whose voice would be heard, "Tovik", "Mirel", "both" or "nobody".
const Probe audible{"audible", [](std::string_view wanted) -> std::string {
                        AudioControlNewCC* bank = AudioControlNewCC::existing();
                        if (!bank) return "the garden is not open";
                        const bool tovik = bank->isAudible(CharacterName::Tovik),
                                   mirel = bank->isAudible(CharacterName::Mirel);
                        const std::string found = tovik ? (mirel ? "both" : "Tovik") : (mirel ? "Mirel" : "nobody");
                        return found == wanted ? "" : "it is " + found;
                    }};

} // namespace

void AudioControlNewCC::activated() {
    AudioManager::Instance().StopBackgroundMusicinOurStory();
    soundSwitch_.setVolume(AudioManager::Instance().isSoundEnabled() ? 1 : 0);
    audioSource.follows = tovik_.source.follows = mirel_.source.follows = &soundSwitch_;
}

void AudioControlNewCC::deactivated() {
    StopContentBackgroundMusic();
    StopAudioloop();
}

void AudioControlNewCC::playOn(CharacterName who, const SoundClip* clip, float delay) {
    Voice& voice = voiceOf(who);
    if (!clip || clip->speakers.empty()) {
        voice.source.playOnce(clip, 1, delay);
        return;
    }
    if (eggSings_ && voice.inView) return;
    if (tovik_.inView && mirel_.inView) {
        const bool isTovik = who == CharacterName::Tovik;
        if (who == hasTheWord_) sounds().stop((isTovik ? mirel_ : tovik_).line);
        // The last laugh of a song with the egg is not the bank's to stop.
        if (sounds().voiceOf(isTovik ? "Mirel" : "Tovik")) return;
    }
    sounds().stop(voice.line);
    voice.line = voice.source.playOnce(clip, 1, delay);
}

void AudioControlNewCC::setEggSings(bool heard) {
    eggSings_ = heard;
    hushForEgg();
}

void AudioControlNewCC::hushForEgg() {
    for (const Voice* voice : {&tovik_, &mirel_})
        if (eggSings_ && voice->inView) sounds().stop(voice->line);
}

void AudioControlNewCC::SetSpicificAudio(std::string_view name, float Delay, CharacterName who) {
    if (name == "Play_Audio") return; // a moment in a clip, for the station to fill
    const auto obey = [&](const Rule& rule) {
        for (const CharacterName voice : Both)
            if (soundsOn(rule.on, voice, who, *this))
                playOn(voice, rule.sound(), rule.delay == AsAsked ? Delay : rule.delay);
    };
    if (std::ranges::find(Rules, name, &Rule::request) == std::end(Rules))
        return obey({name, name.starts_with("Mx_") ? On::Mirel : On::Tovik});
    for (const Rule& rule : Rules)
        if (rule.request == name) obey(rule);
}

void AudioControlNewCC::SetRandomAudioFromList(std::string_view name, CharacterName who) {
    const auto choice = std::ranges::find(Choices, name, &Choice::request);
    if (choice == std::end(Choices)) return log("the garden has no bag of sounds called " + std::string(name));
    const std::string clip = bags_.try_emplace(choice->request, clipsOf(*choice)).first->second.drawForShow();
    for (const CharacterName voice : Both)
        if (soundsOn(choice->on, voice, who, *this)) playOn(voice, clipNamed(clip));
}

void AudioControlNewCC::SetThemeBasedAudio(std::string_view name) {
    const SoundClip* clip = clipNamed(name);
    SoundId& last = nobodys_[clip];
    sounds().stop(last);
    last = audioSource.playOnce(clip);
}

void AudioControlNewCC::StopAudioloop() {
    for (SoundOutput* source : {&audioSource, &tovik_.source, &mirel_.source}) source->stop();
}

void AudioControlNewCC::setOwnTune(CharacterName who, bool plays) {
    if (std::exchange(voiceOf(who).hasOwnTune, plays) == plays) return;
    if (tovik_.hasOwnTune || mirel_.hasOwnTune)
        StopContentBackgroundMusic();
    else
        StartBackgroundAudioClip();
}

void AudioControlNewCC::StartBackgroundAudioClip() {
    // The app's own music rests here, so only the child's setting tells whether any is wanted.
    if (!isActive() || BgAudioSource.isPlaying() || !AudioManager::isMusicWanted()) return;
    BgAudioSource.clip = clipNamed("Tovik_Garden_BG_MUSIC");
    BgAudioSource.loop = true;
    BgAudioSource.play();
}

void AudioControlNewCC::setInView(CharacterName who, bool inView) {
    Voice& voice = voiceOf(who);
    if (std::exchange(voice.inView, inView) == inView) return;
    voice.source.fadeTo(inView ? 1 : 0, FadeSeconds);
    hushForEgg();
    // Each may have begun to speak out of the other's hearing.
    if (tovik_.inView && mirel_.inView && sounds().isPlaying(tovik_.line) && sounds().isPlaying(mirel_.line))
        sounds().stop((hasTheWord_ == CharacterName::Tovik ? mirel_ : tovik_).line);
}

} // namespace abacoro::garden
