#include "garden/BackGroundMoving.h"

#include <algorithm>

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/display/CanvasAutoScalar.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "garden/characters/Ground.h"
#include "stage/base/Probe.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr const char* House = "TovikRoomRewamp";
constexpr float LeavingSeconds = 1.2f;
constexpr float FramingSeconds = 0.5f, FramingMargin = 100;
// Of a station's floor, which may be cut off so that both friends are in view. The station itself stays whole.
constexpr float OuterEnd = 120;

bool backToHouse(const std::string& top) {
    if (top != BackGroundMoving::ScreenName) return false;
    StackManager& stack = StackManager::Instance();
    StackManager::OnBeforeBack.raise();
    stack.closeTop();
    AudioManager::Instance().StartBackgroundMusicinOurStory();
    if (StackManager::hasScreen(House) && stack.SpawnUIScreen(House)) return true;
    GameUIController::Instance().EnableMainMenu();
    stack.EventFireForScreenChange();
    return true;
}

const ComponentType<BackGroundMoving> type{"BackGroundMoving"};
const Registered<BackKeyRow> back{{.place = 14, .act = backToHouse}};
const Probe gardenAt{"garden-at", [](std::string_view x) -> std::string {
                         BackGroundMoving* garden = BackGroundMoving::existing();
                         if (!garden) return "the garden is not open";
                         garden->scrollTo(std::stof(std::string(x)) - garden->viewport().rect().w / 2);
                         return {};
                     }};

} // namespace

void setOrder(Node& node, int order) {
    node.ownOrder = true;
    node.layer = Layer::NewCC;
    node.order = order;
}

void BackGroundMoving::created() {
    Singleton::created();
    back_->clicked.subscribe(*this, &BackGroundMoving::OnBackButtonPressed);
    for (const GardenPiece& piece : Registered<GardenPiece>::all())
        if (Node* made = spawn(piece.path, content()); made && made->ownOrder) pieces_.emplace_back(made);
}

void BackGroundMoving::activated() {
    GameUIController::Instance().DisableMainMenu();
    CanvasAutoScalar::Instance().ResetToDefaultPosition(*this);
}

// Whoever has opened it, under whichever name: the back key knows it by this one.
void BackGroundMoving::started() { node().setName(ScreenName); }

// Rides and carried friends move the content, and the window may change its width.
void BackGroundMoving::frame() {
    follow(scrolled());
    view_->setOn(childMayScroll_ && !glide_.runs());
}

void BackGroundMoving::OnBackButtonPressed() {
    if (!InputController::canInput()) return;
    // All touches rest: the house has its own back button in the same place.
    InputController::DisableInputForDelay(LeavingSeconds, true);
    AudioManager::Instance().PlayButtonClickSound();
    StackManager::Instance().OnBackButtonPressed(true);
}

// ---- scrolling

float BackGroundMoving::scrollable() const { return content().rect().w - viewport().rect().w; }

void BackGroundMoving::follow(float offset) {
    offset = std::clamp(offset, 0.f, scrollable());
    view_->setPosition({offset / scrollable(), 1});
    content().setAnchored({-offset, 0});
}

void BackGroundMoving::scrollTo(float offset) {
    glide_.stop();
    view_->stopMoving();
    follow(offset);
}

Tween BackGroundMoving::glideTo(float offset, float seconds) {
    return glideTo([offset] { return offset; }, seconds);
}

Tween BackGroundMoving::glideTo(std::function<float()> goal, float seconds) {
    scrollTo(scrolled());
    glide_ = valueTo(node(), 0, 1, seconds, [this, from = scrolled(), goal = std::move(goal)](float part) {
                 follow(mix(from, std::clamp(goal(), 0.f, scrollable()), part));
             }).ease(Ease::Linear);
    return glide_;
}

void BackGroundMoving::EnableDisbaleScrollHandle(bool IsEnable) {
    BackGroundMoving* garden = existing();
    if (!garden) return;
    garden->view_->stopMoving();
    garden->childMayScroll_ = IsEnable;
}

void BackGroundMoving::SnapObjectToScreenEdge(const Node& floor, const Node* other) {
    // How far to scroll so that all of it is in the window.
    const auto toShow = [this](const Node& node) {
        const Rect window = viewport().canvasRect(), area = node.canvasRect();
        const float left = scrolled() + area.x - window.x;
        return Stretch{left + area.w - window.w, left};
    };
    Stretch goal = toShow(floor);
    if (other) {
        const Stretch others = toShow(*other), both{std::max(goal.from, others.from), std::min(goal.to, others.to)};
        const float middle = (both.from + both.to) / 2;
        if (both.from <= both.to)
            goal = both;
        else if (both.from - both.to < 2 * OuterEnd && toShow(*floor.parent()).holds(middle))
            goal = {middle, middle};
    }
    const float margin = std::min(FramingMargin, (goal.to - goal.from) / 2);
    if (scrolled() > goal.to)
        glideTo(goal.to - margin, FramingSeconds);
    else if (scrolled() < goal.from)
        glideTo(goal.from + margin, FramingSeconds);
}

} // namespace abacoro::garden
