#include "core/display/CanvasAutoScalar.h"

#include "base/App.h"
#include "core/display/ResolutionDetector.h"
#include "stage/device/Device.h"
#include "stage/scene/Template.h"

namespace abacoro {

namespace {
const ComponentType<CanvasAutoScalar> type{"CanvasAutoScalar"};
const Registered<ScenePart> part{manager<CanvasAutoScalar>(ScenePlace::Canvas, "CanvasAutoScalar")};

constexpr float LeastHeight = 640, MostHeight = 1082;
constexpr float HeightBetweenBars = 850; // above and below, on a screen that is nearly square
} // namespace

void CanvasAutoScalar::created() {
    Singleton::created();
    world().screenChanged.subscribe(*this, [this] { fit(); });
    fit();
}

void CanvasAutoScalar::fit() {
    const Vec2 screen = world().screen();
    const float ratio = screen.x / screen.y;
    const bool isBetweenBars = ResolutionDetector::bandFor(ratio, Device::isOn("split")) > ratio;
    world().setReferenceHeight(!fixed_ && isBetweenBars ? HeightBetweenBars : LeastHeight,
                               fixed_ ? LeastHeight : MostHeight);
}

void CanvasAutoScalar::ResetToDefaultPosition(Component& screen) {
    screen_ = screen;
    fixed_ = true;
    fit();
}

void CanvasAutoScalar::frame() {
    if (!fixed_ || (screen_ && screen_->isActive())) return;
    fixed_ = false;
    fit();
    ResolutionDetector::Instance().CheckResolutionManually(); // the screen beneath has fitted itself to the low canvas
}

} // namespace abacoro
