#include "stage/widgets/SoundSource.h"

#include "stage/scene/Template.h"

namespace stage {
namespace {
const ComponentType<SoundSource> type{"SoundSource"};
}

void SoundSource::read(const Attributes& attributes) {
    if (attributes.has("clip")) output.clip = sounds().find(attributes.text("clip"), attributes.pack());
    output.loop = attributes.yes("loop");
    output.setVolume(attributes.number("volume", 1));
    if (attributes.has("follows")) output.follows = &sounds().channel(attributes.text("follows"));
    playsAtOnce_ = attributes.yes("plays", true);
}

void SoundSource::activated() {
    if (playsAtOnce_) output.play();
}

void SoundSource::deactivated() { output.stop(); }

} // namespace stage
