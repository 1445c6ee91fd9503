#include "core/game/Speech.h"

#include <algorithm>

#include "content/packs/Voice.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/StackManager.h"
#include "data/ConstantData.h"
#include "stage/text/Text.h"
#include "stage/widgets/Machine.h"

namespace abacoro {
namespace {

constexpr float HearsOutFor = 1.7f; // seconds, enough for any number; a longer line is cut short

SoundId spoken = 0; // the latest line, whoever said it

void silence() {
    AudioManager::Instance()._Vocals.stop();
    AudioManager::Instance()._Motivational.stop();
}

// Whoever goes home hears no more of the game, whichever part of it had still something to say.
bool isLeavingGame() {
    const StackManager* screens = StackManager::existing();
    return screens && screens->isLeavingGame();
}

Routine speak(const SoundClip* clip, float delay, SoundType channel) {
    if (delay > 0) co_await seconds(delay);
    AudioManager& audio = AudioManager::Instance();
    if (!clip || !audio.SoundStatus || isLeavingGame()) co_return;
    if (channel == SoundType::motivational && Speech::isSpeaking()) co_return;
    silence();
    spoken = audio.outputOf(channel).playOnce(clip);
}

Routine speakAfter(SoundId line, const SoundClip* clip) {
    const double latest = world().clock.game + HearsOutFor;
    co_await until([=] { return !sounds().isPlaying(line) || world().clock.game >= latest; });
    if (spoken == line) co_await speak(clip, 0, SoundType::vocal);
}

} // namespace

void Speech::effect(std::string_view clip, float delay) {
    owner_.start(AudioManager::Instance().PlayClip(sounds().find(clip), delay, SoundType::sfx));
}

float Speech::say(std::string_view line, float delay) { return say(Voice::LoadAudioFromContentPack(line), delay); }
float Speech::say(const SoundClip* clip, float delay) {
    owner_.start("Speech", speak(clip, delay, SoundType::vocal));
    return lengthOf(clip);
}
void Speech::reply(const SoundClip* clip) { owner_.start("Speech", speakAfter(spoken, clip)); }
float Speech::sayNumber(std::string_view number) {
    const std::string name = ConstantData::GetNumberToStringName(number);
    return name.empty() ? 0 : say(name);
}
void Speech::praise(std::string_view line, float delay) {
    const SoundClip* clip = Voice::LoadAudioFromContentPack(line);
    owner_.start("Speech", speak(clip, delay, SoundType::motivational));
}

Routine Speech::readAloud(std::vector<Ref<Node>> tokens, std::string triggerName, float step) {
    for (const Ref<Node>& token : tokens) {
        if (!token) continue;
        trigger(*token, triggerName);
        const Text* text = token->getInChildren<Text>();
        co_await seconds(std::max(step, text ? sayNumber(text->plain()) : 0));
    }
}

void Speech::hush() {
    owner_.stop("Speech");
    silence();
}
bool Speech::isSpeaking() { return sounds().isPlaying(spoken); }

} // namespace abacoro
