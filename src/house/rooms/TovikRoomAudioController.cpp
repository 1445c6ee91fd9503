#include "house/rooms/TovikRoomAudioController.h"

#include "content/packs/AssetDeliveryController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"

namespace abacoro::house {
namespace {
const ComponentType<TovikRoomAudioController> type{"TovikRoomAudioController"};

constexpr float WaitsFor = 0.6f; // seconds that a giggle lets others finish; then it has missed its moment

bool isSoundOn() { return AudioManager::Instance().SoundStatus; }
} // namespace

const SoundClip* TovikRoomAudioController::find(std::string_view clip) {
    return sounds().find(clip, AssetDeliveryController::TovikRoomRevampBundle);
}

void TovikRoomAudioController::speak(std::string_view clip) {
    hush();
    say(find(clip));
}

void TovikRoomAudioController::say(const SoundClip* clip) {
    voice_.clip = clip;
    if (isSoundOn() && StackManager::isOnTop(node())) voice_.play();
}

void TovikRoomAudioController::hush() {
    stop("interjection");
    voice_.stop();
}

void TovikRoomAudioController::playOnce(std::string_view name) {
    const SoundClip* clip = find(name);
    if (!clip || !isSoundOn()) return;
    if (clip->speakers.empty())
        effects_.playOnce(clip);
    else
        start("interjection", interject(clip));
}

Routine TovikRoomAudioController::interject(const SoundClip* clip) {
    const double latest = world().clock.game + WaitsFor;
    co_await until([=, this] { return !voice_.isPlaying() || world().clock.game >= latest; });
    if (!voice_.isPlaying()) say(clip);
}

void TovikRoomAudioController::PlayClip(std::string_view tune, bool Loop) {
    tune_.stop();
    tune_.clip = find(tune);
    tune_.loop = Loop;
    if (isSoundOn() && AudioManager::Instance().MusicStatus) tune_.play();
}

void TovikRoomAudioController::StopLoopAudio() { tune_.stop(); }

// A notice that opens over the house has a voice of its own.
void TovikRoomAudioController::activated() {
    StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string&) {
        if (!StackManager::isOnTop(node())) hush();
    });
}

void TovikRoomAudioController::deactivated() {
    for (SoundOutput* output : {&voice_, &effects_, &tune_}) output->stop();
}

} // namespace abacoro::house
