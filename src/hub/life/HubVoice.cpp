#include "hub/life/HubVoice.h"

#include "content/packs/Voice.h"
#include "content/sound/AudioManager.h"
#include "core/game/Speech.h"
#include "data/Keys.h"
#include "hub/MainMenu.h"
#include "stage/base/Probe.h"
#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {
const ComponentType<HubVoice> type{"HubVoice"};
const Probe silent{"silent", [](std::string_view who) { return std::string(sounds().voiceOf(who) ? "speaks" : ""); }};

// A newcomer is first asked for the language, which would cut a greeting short.
bool isLanguageChosen() { return Storage::getInt(keys::FirstLaunchOver) != 0; }
bool hasTheFloor() { return MainMenu::Instance().isOnTop() && !Speech::isSpeaking(); }
} // namespace

bool HubVoice::isSpeaking() const { return sounds().isPlaying(line_) || sounds().isPlaying(announcement_); }
bool HubVoice::isFree() const { return hasTheFloor() && !isSpeaking() && !sounds().voiceOf("Tovik"); }

bool HubVoice::speak(std::string_view clip, float volume) {
    if (!isFree() || !isLanguageChosen()) return false;
    if (AudioManager::Instance().SoundStatus) line_ = source_->playOnce(sounds().find(clip), volume);
    return true;
}

void HubVoice::announce(std::string_view line) {
    AudioManager& audio = AudioManager::Instance();
    if (!hasTheFloor() || !audio.SoundStatus) return;
    breakOff();
    announcement_ = audio.outputOf(SoundType::None).playOnce(Voice::LoadAudioFromContentPack(line));
}

void HubVoice::frame() {
    if (isSpeaking() && !hasTheFloor()) breakOff();
}

void HubVoice::breakOff() {
    hush();
    sounds().stop(announcement_);
}

void hubEffect(Component& owner, std::string_view clip) {
    if (MainMenu::Instance().isOnTop()) Speech(owner).effect(clip);
}

} // namespace abacoro::hub
