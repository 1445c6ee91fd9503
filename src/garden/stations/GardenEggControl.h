// The magic egg itself. A tap makes it do the next of its four tricks; it sings along with whoever is dropped beside
// it, and the song comes from its own sound source, which is silent while the egg is out of view.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "base/Stage.h"
#include "garden/CharacterName.h"
#include "stage/figure/Figure.h"
#include "stage/widgets/SoundSource.h"
#include "stage/widgets/ViewWatch.h"

namespace abacoro::garden {

class GardenEggControl : public Component {
public:
    // The waving song or the happy one; its clips are as long as the singer's.
    void OnEnterEggFunActivity(bool waves, CharacterName singer);
    // Silence, and the tricks begin with the first again.
    void TriggerIntruption();
    void playClip(std::string_view clip);

    Event<bool> trickChanged; // one has begun, or is over

    void created() override;
    void onDown(const Pointer& pointer) override;

private:
    void perform(std::span<const std::string_view> clips);
    void playNext();
    void setSinging(bool sings);
    void EggFigureEventCallbacks(std::string_view event);

    Child<Figure> _eggFigure{this, "Figure"};
    Child<SoundSource> _eggAudioSource{this, ""};
    Child<ViewWatch> view_{this, ""};
    std::span<const std::string_view> toCome_; // of the trick or the song
    CharacterName singer_ = CharacterName::Tovik;
    std::size_t _currentTouchAnimIndex = 0;
    int AnimCounter = 0;
    bool isBusy_ = false, isSinging_ = false, isEventAlreadyPlaying = false;
};

} // namespace abacoro::garden
