#include "stage/widgets/ScrollBar.h"

#include <algorithm>

#include "stage/scene/Template.h"

namespace stage {
namespace {
const ComponentType<ScrollBar> type{"ScrollBar"};

constexpr float ShortestHandle = 48;
} // namespace

void ScrollBar::read(const Attributes& attributes) { viewPath_ = attributes.text("view"); }
void ScrollBar::created() { view_ = node().parent()->need<ScrollView>(viewPath_); }

float ScrollBar::handlePart() const {
    return std::min(1.f, std::max(along(view_->shownPart()), ShortestHandle / along(node().rect().size())));
}

void ScrollBar::arrange() {
    if (!view_) return;
    const float part = handlePart(), from = along(view_->position()) * (1 - part);
    handle_->setActive(part < 1);
    if (view_->vertical)
        handle_->setAnchors({0, from}, {1, from + part});
    else
        handle_->setAnchors({from, 0}, {from + part, 1});
}

float ScrollBar::partAt(const Pointer& pointer) const {
    const Rect bar = node().rect();
    return along(node().toCanvas().inverse()(pointer.position) - Vec2{bar.x, bar.y}) / along(bar.size());
}

// A finger on the handle holds it where it touched it; beside it, the handle comes to the finger.
void ScrollBar::onDown(const Pointer& pointer) {
    const float part = handlePart();
    grip_ = partAt(pointer) - along(view_->position()) * (1 - part);
    if (grip_ < 0 || grip_ > part) grip_ = part / 2;
    follow(pointer);
}

void ScrollBar::follow(const Pointer& pointer) {
    if (!interactable || handlePart() == 1) return;
    Vec2 position = view_->position();
    (view_->vertical ? position.y : position.x) = (partAt(pointer) - grip_) / (1 - handlePart());
    view_->stopMoving();
    view_->setPosition(position);
}

} // namespace stage
