#include "core/spare/LeafAnimation.h"

#include "content/sound/AudioManager.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {
const ComponentType<LeafAnimation> type{"LeafAnimation"};
constexpr float GoneAfter = 0.9f;
} // namespace

void LeafAnimation::CloseLeaf(bool openAutimatically, float openDelay) {
    cancelCalls();
    curtain_->setActive(true);
    LeafAnimator->trigger("Leaf-close");
    rustle("clip_close");
    if (openAutimatically) call("OpenLeaf", openDelay, [this] { OpenLeaf(); });
}

void LeafAnimation::OpenLeaf() {
    LeafAnimator->trigger("Leaf-open");
    rustle("clip_Open");
    call("HideLeaf", GoneAfter, [this] { curtain_->setActive(false); });
}

void LeafAnimation::rustle(const char* sound) {
    if (AudioManager::Instance().isSoundEnabled()) thisAudioSource->playOnce(sounds().find(sound));
}

} // namespace abacoro
