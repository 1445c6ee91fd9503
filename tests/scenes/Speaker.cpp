// Says "Good Job" in the language of the moment whenever it is tapped.
#include "content/packs/AssetDeliveryController.h"
#include "content/packs/Voice.h"
#include "content/sound/AudioManager.h"
#include "stage/scene/Template.h"

using namespace abacoro;

namespace {

class Speaker : public Component {
public:
    void activated() override { AssetDeliveryController::Instance(); }
    void onClick(const Pointer&) override {
        const SoundClip* const praise = Voice::LoadAudioFromContentPack("Good Job");
        start(AudioManager::Instance().PlayClip(praise, 0, SoundType::vocal));
    }
};

const ComponentType<Speaker> type{"Speaker"};

} // namespace
