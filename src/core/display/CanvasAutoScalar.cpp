#include "core/display/CanvasAutoScalar.h"

#include "base/App.h"
#include "core/display/ResolutionDetector.h"
#include "stage/scene/Template.h"

namespace abacoro {

namespace {
const ComponentType<CanvasAutoScalar> type{"CanvasAutoScalar"};
const Registered<ScenePart> part{manager<CanvasAutoScalar>(ScenePlace::Canvas, "CanvasAutoScalar")};

constexpr float LeastHeight = 640, MostHeight = 1082;
} // namespace

void CanvasAutoScalar::ResetToDefaultPosition(Component& screen) {
    screen_ = screen;
    fixed_ = true;
    world().setReferenceHeight(LeastHeight, LeastHeight);
}

void CanvasAutoScalar::frame() {
    if (!fixed_ || (screen_ && screen_->isActive())) return;
    fixed_ = false;
    world().setReferenceHeight(LeastHeight, MostHeight);
    ResolutionDetector::Instance().CheckResolutionManually(); // the screen beneath has fitted itself to the low canvas
}

} // namespace abacoro
