#include "house/spare/Greeter.h"

#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::house {
namespace {

const ComponentType<Greeter> type{"Greeter"};

constexpr int IdlesBeforeVariant = 4, WavesBeforeVariant = 3;
constexpr float NameSeconds = 0.3f;

std::string variantOf(const std::string& clip) { return clip + "_EB"; }

} // namespace

void Greeter::read(const Attributes& attributes) {
    voice_ = attributes.text("voice");
    idle_ = attributes.text("idle", "Idle");
    raise_ = attributes.text("raise", "Hi/Hi_Loop_P");
    wave_ = attributes.text("wave", "Hi/Hi_Loop");
    lower_ = attributes.text("lower", "Hi/Hi_Loop_R");
}

void Greeter::activated() {
    passes_ = 0;
    stopTweens(*name_);
    name_->setScale(0);
    figure_->play(idle_, true);
    figure_->clipCompleted.subscribe(*this, &Greeter::goOnAfter);
}

void Greeter::showName() { scaleTo(*name_, 1, NameSeconds).ease(Ease::OutBack); }
void Greeter::hideName() { scaleTo(*name_, 0, NameSeconds); }

void Greeter::goOnAfter(const std::string& clip) {
    if (clip == idle_) return repeat(idle_, IdlesBeforeVariant);
    if (clip == wave_) return repeat(wave_, WavesBeforeVariant);
    ++passes_;
    figure_->play(clip == raise_ || clip == variantOf(wave_) ? wave_ : idle_);
}

void Greeter::repeat(const std::string& clip, int beforeVariant) {
    passes_ = passes_ < beforeVariant ? passes_ + 1 : 0;
    figure_->play(passes_ == 0 ? variantOf(clip) : clip);
}

} // namespace abacoro::house
