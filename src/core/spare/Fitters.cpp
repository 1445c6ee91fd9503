// Two more components that fit a node to the screen.
#include "core/display/ResolutionDetector.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {

// Makes an effect smaller where the screen is narrower than 16:10, so that it stays in the picture.
class ParticleScaler : public Component {
protected:
    void activated() override {
        ResolutionDetector::OnResolutionChangedEvent.subscribe(*this, [this](Vec2) { fit(); });
        fit();
    }

private:
    void fit() {
        constexpr float FullSizeAt = 1.6f;
        const ResolutionDetector& screen = ResolutionDetector::Instance();
        node().setScale(screen.screenType <= ScreenType::NormalTall ? screen.AspectRatio / FullSizeAt : 1);
    }
};

// Gives its node this width again whenever it is shown: <RestrictSelfSize maxXSize="300"/>.
class RestrictSelfSize : public Component {
public:
    void read(const Attributes& attributes) override { maxXSize = attributes.number("maxXSize", maxXSize); }

protected:
    void activated() override { node().setSize({maxXSize, node().size().y}); }

private:
    float maxXSize = 300;
};

const ComponentType<ParticleScaler> effectType{"ParticleScaler"};
const ComponentType<RestrictSelfSize> widthType{"RestrictSelfSize"};

} // namespace
} // namespace abacoro
