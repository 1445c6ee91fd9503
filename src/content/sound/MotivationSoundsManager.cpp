#include "content/sound/MotivationSoundsManager.h"

#include <array>

#include "base/App.h"
#include "content/packs/Voice.h"
#include "content/sound/AudioManager.h"

namespace abacoro {
namespace {
const Registered<ScenePart> part{manager<MotivationSoundsManager>(ScenePlace::Sound + 1, "MotivationSoundsManager")};
} // namespace

void MotivationSoundsManager::PlayCorrectMotivationSound() {
    static constexpr std::array lstCorrectMotivationSounds{"Good Job", "well done"};
    if (correctMotivationIndex == lstCorrectMotivationSounds.size()) correctMotivationIndex = 0;
    const SoundClip* clip = Voice::LoadAudioFromContentPack(lstCorrectMotivationSounds[correctMotivationIndex++]);
    AudioManager::Instance()._Motivational.stop(); // one cheer at a time
    start(AudioManager::Instance().PlayClip(clip, 0, SoundType::motivational));
}

} // namespace abacoro
