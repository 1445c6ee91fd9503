#include "parents/home/SpokenMessages.h"

#include <cstdio>

#include "base/InputController.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/Notices.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "stage/base/Log.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro::parents {
namespace {

constexpr float FetchBlocks = 1, OpenBlocks = 0.5f, PauseBlocks = 0.1f;
constexpr float ProgressEvery = 0.1f, EndsWithin = 0.2f, FadesIn = 0.2f;

std::string minutesAndSeconds(float time) {
    char text[24];
    std::snprintf(text, sizeof text, "%02d:%02d", int(time) / 60, int(time) % 60);
    return text;
}

std::string clipOf(int index) { return "Speech_" + std::to_string(index); }

const ComponentType<SpokenMessages> type{"SpokenMessages"};

} // namespace

Node& SpokenMessages::item(int index) const { return node().need("Sound_" + std::to_string(index)); }

void SpokenMessages::created() {
    for (int index = 0; index < node().childCount(); ++index)
        item(index).need<Button>().clicked.subscribe(*this, [this, index] { onSpeechNormalPlayButtonClicked(index); });
}

void SpokenMessages::activated() {
    showLengths();
    AssetDeliveryController::OnDownloadSpeechContentPack.subscribe(
        *this, [this](const std::string&, bool hasCome) { OnDownloadSpeechContentPack(hasCome); });
    world().paused.subscribe(*this, [this](bool isPutAway) {
        if (isPutAway) StopSoundifPlaying();
    });
    // A prompt that comes by itself has a voice of its own.
    StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string&) {
        if (!StackManager::isOnTop(node())) StopSoundifPlaying();
    });
}

// They are known once the pack is there.
void SpokenMessages::showLengths() {
    for (int index = 0; index < node().childCount(); ++index)
        if (const SoundClip* clip = AssetDeliveryController::GetContentPackSoundForSpeech(clipOf(index)))
            item(index).need<Text>("Normal/Words/Length").setText(minutesAndSeconds(clip->length));
}

void SpokenMessages::deactivated() {
    waitFor(None);
    close();
}

void SpokenMessages::onSpeechNormalPlayButtonClicked(int index) {
    if (!takesTap(node())) return;
    isSpeechButtonClick = true;
    if (index == CurrentPlayClip) {
        InputController::DisableInputForDelay(PauseBlocks);
        setPlaying(!isPlaying_);
    } else if (awaited_ == None && AssetDeliveryController::Instance().IsSpeechBundleDownloaded()) {
        InputController::DisableInputForDelay(OpenBlocks);
        open(index);
    } else {
        InputController::DisableInputForDelay(FetchBlocks);
        if (awaited_ != None || isOnlineElseTell()) waitFor(index);
    }
}

void SpokenMessages::waitFor(int index) {
    if (awaited_ != None) item(awaited_).need("Normal/DownloadProgress").setActive(false);
    awaited_ = index;
    if (awaited_ != None) item(awaited_).need("Normal/DownloadProgress").setActive(true);
}

void SpokenMessages::OnDownloadSpeechContentPack(bool hasCome) {
    const int wanted = awaited_;
    waitFor(None);
    if (hasCome) showLengths();
    if (!hasCome && isSpeechButtonClick) tellOffline();
    if (hasCome && wanted != None && StackManager::isOnTop(node())) open(wanted);
}

void SpokenMessages::open(int index) {
    const SoundClip* clip = AssetDeliveryController::GetContentPackSoundForSpeech(clipOf(index));
    if (!clip) return log("the speech pack has no clip " + clipOf(index));
    close();
    CurrentPlayClip = index;
    Node& look = item(index).need("PlayMode");
    item(index).need("Normal").setActive(false);
    look.setActive(true);
    look.setOpacity(0);
    fadeTo(look, 1, FadesIn);
    thisAudioSource.clip = clip;
    thisAudioSource.play();
    setPlaying(true);
    showProgress();
}

void SpokenMessages::close() {
    if (CurrentPlayClip == None) return;
    StopSoundifPlaying();
    thisAudioSource.stop();
    item(CurrentPlayClip).need("Normal").setActive(true);
    item(CurrentPlayClip).need("PlayMode").setActive(false);
    CurrentPlayClip = None;
}

void SpokenMessages::StopSoundifPlaying() {
    if (isPlaying_) setPlaying(false);
}

void SpokenMessages::setPlaying(bool plays) {
    isPlaying_ = plays;
    item(CurrentPlayClip).need("PlayMode/btn_Play").setActive(!plays);
    item(CurrentPlayClip).need("PlayMode/btn_Pause").setActive(plays);
    if (plays) {
        AudioManager::Instance().StopBackgroundMusicinOurStory();
        thisAudioSource.resume();
        callEvery("CurrentSpeechPlay", ProgressEvery, ProgressEvery, [this] { CurrentSpeechPlay(); });
    } else {
        cancelCalls("CurrentSpeechPlay");
        thisAudioSource.pause();
        if (AudioManager* audio = AudioManager::existing()) audio->StartBackgroundMusicinOurStory();
    }
}

void SpokenMessages::CurrentSpeechPlay() {
    const float remaining = thisAudioSource.clip->length - thisAudioSource.position();
    if (!thisAudioSource.isPlaying() || remaining <= EndsWithin) return close();
    showProgress();
}

void SpokenMessages::showProgress() {
    const float played = thisAudioSource.position(), length = thisAudioSource.clip->length;
    const Node& progress = item(CurrentPlayClip).need("PlayMode/progressBarContainer");
    progress.need<Text>("CurrentTimeTxt").setText(minutesAndSeconds(played));
    progress.need<Text>("totalTimeTxt").setText("- " + minutesAndSeconds(length - played));
    progress.need("Slider/Fill").setAnchors({0, 0}, {played / length, 1});
}

} // namespace abacoro::parents
