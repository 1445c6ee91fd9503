#include "core/display/ResolutionDetector.h"

#include <sstream>

#include "base/App.h"
#include "stage/device/Device.h"
#include "stage/scene/Template.h"

namespace abacoro {

namespace {
const ComponentType<ResolutionDetector> type{"ResolutionDetector"};
const Registered<ScenePart> part{manager<ResolutionDetector>(ScenePlace::Canvas, "ResolutionDetector")};

constexpr float FirstLook = 0.2f, LooksEvery = 0.4f, AfterReturn = 0.3f;

Node& UICanvas() {
    Node* shared = world().canvas().findDeep("UICanvas");
    return shared ? *shared : world().canvas();
}
} // namespace

ScreenType ResolutionDetector::classOf(float ratio, bool split) {
    if (ratio < 1.05f) return ScreenType::BelowExtraTallFold6;
    if (split && ratio < 1.2f) return ScreenType::ExtraTallFold6;
    if (ratio <= 1.35f) return ScreenType::ExtraTall;
    if (ratio <= 1.5f) return ScreenType::Tall;
    if (ratio <= 1.65f) return ScreenType::NormalTall;
    if (ratio < 2.0f) return ScreenType::Normal;
    return ratio < 2.2f ? ScreenType::Wide : ScreenType::ExtraWide;
}

float ResolutionDetector::bandFor(float ratio, bool split) {
    if (ratio <= (split ? 1.2f : 1.05f)) return 1.4f;
    return ratio > 2.85f ? 2.6f : 0;
}

void ResolutionDetector::created() {
    Singleton::created();
    world().screenChanged.subscribe(*this, [this] { UpdateLetterboxing(); });
    UpdateLetterboxing();
    currentResolution_ = world().screen();
    CalculateAspectRation();
}

void ResolutionDetector::started() {
    callEvery("CheckResolution", FirstLook, LooksEvery, [this] { CheckResolution(); });
    const auto returned = [this](bool away) {
        if (!away) call("CheckResolutionManually", AfterReturn, [this] { CheckResolutionManually(); });
    };
    world().paused.subscribe(*this, returned);
    world().focused.subscribe(*this, [returned](bool focused) { returned(!focused); });
}

void ResolutionDetector::CalculateAspectRation() {
    const Vec2 screen = world().screen();
    if (screen.x <= 0 || screen.y <= 0) return;
    AspectRatio = screen.x / screen.y;
    screenType = classOf(AspectRatio, Device::isOn("split"));
    const Edges hidden = hiddenEdges();
    NotchDifference = hidden.left + hidden.right;
}

void ResolutionDetector::UpdateLetterboxing() {
    const Vec2 screen = world().screen();
    const float band = bandFor(screen.x / screen.y, Device::isOn("split"));
    world().setBand(band);
    if (Node* bars = UICanvas().find("LetterBox")) bars->setActive(band > 0);
}

ResolutionDetector::Edges ResolutionDetector::hiddenEdges() {
    Edges hidden;
    std::istringstream(Device::fact("notch")) >> hidden.left >> hidden.top >> hidden.right >> hidden.bottom;
    return hidden;
}

void ResolutionDetector::CheckResolution() {
    if (world().screen() != currentResolution_) CheckResolutionManually();
}

void ResolutionDetector::CheckResolutionManually() {
    currentResolution_ = world().screen();
    CalculateAspectRation();
    OnResolutionChangedEvent.raise(currentResolution_);
}

void ResolutionDetector::CheckForPauseGame() {
    if (GamePauseEnable) return;
    GamePause = spawn("Templates/UIScreens/GamePause", UICanvas());
    GamePauseEnable = bool(GamePause);
}

void ResolutionDetector::ResumeGame() {
    if (!GamePauseEnable) return;
    GamePauseEnable = false;
    if (GamePause) GamePause->destroy();
    world().clock.scale = 1;
}

} // namespace abacoro
