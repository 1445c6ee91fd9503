// The one voice of all who live on the home screen. It never speaks over another screen or over anybody: a line that
// would is left out, and one that is under way ends.
#pragma once

#include <string_view>

#include "base/Stage.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro::hub {

class HubVoice : public Component {
public:
    // The home screen is on top, and nobody speaks.
    bool isFree() const;
    // False if it has to be left out. With the sound off it counts as said.
    bool speak(std::string_view clip, float volume = 1);
    // A line of the voice pack that is the home screen's own: it ends the one before, and goes on when the figures go.
    void announce(std::string_view line);
    void hush() { source_->stop(); }

protected:
    void frame() override;
    void deactivated() override { breakOff(); }

private:
    bool isSpeaking() const;
    void breakOff();

    Child<SoundSource> source_{this, ""};
    SoundId line_ = 0, announcement_ = 0;
};

// An effect of the figures' doings; silent under another screen.
void hubEffect(Component& owner, std::string_view clip);

} // namespace abacoro::hub
