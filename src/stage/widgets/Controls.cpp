#include "stage/widgets/Controls.h"

#include <algorithm>
#include <cmath>

#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/scene/World.h"

namespace stage {
namespace {
const ComponentType<Button> buttonType{"Button"};
const ComponentType<Toggle> toggleType{"Toggle"};
const ComponentType<Slider> sliderType{"Slider"};
const ComponentType<TouchArea> touchAreaType{"TouchArea"};

// A pressed button goes down, but a finger at its edge stays on it.
constexpr float SinkDepth = 4, SinkScale = 0.95f, SinkMargin = 10, RiseSeconds = 0.16f;
} // namespace

// ---- buttons

void Button::read(const Attributes& attributes) { interactable = attributes.yes("interactable", true); }

bool Button::answers() const {
    if (!isActive() || !interactable) return false;
    for (const Node* n = &node(); n; n = n->parent())
        if (!n->interactive) return false;
    return true;
}
void Button::onEnter(const Pointer&) {
    if (sunk_ || !answers()) return;
    sunk_ = true;
    node().setPose({.move = {0, -SinkDepth}, .scale = {SinkScale, SinkScale}});
    node().touchMargin += SinkMargin;
}
void Button::rise() {
    if (!std::exchange(sunk_, false)) return;
    node().touchMargin -= SinkMargin;
    valueTo(node(), 1, 0, RiseSeconds, [this](float depth) {
        if (sunk_) return; // pressed again meanwhile
        const float scale = mix(1, SinkScale, depth);
        node().setPose({.move = {0, -SinkDepth * depth}, .scale = {scale, scale}});
    }).ease(Ease::OutBack);
}
void Button::press() {
    if (answers()) clicked.raise();
}

// ---- toggles

void Toggle::read(const Attributes& attributes) {
    Button::read(attributes);
    on_ = attributes.yes("value");
    group_ = attributes.text("group");
}
void Toggle::created() {
    clicked.subscribe(*this, [this] {
        if (group_.empty() || !on_) set(!on_);
    });
}
void Toggle::set(bool on) {
    if (on_ == on) return;
    on_ = on;
    show();
    if (on && !group_.empty() && node().parent())
        for (Toggle* other : node().parent()->allInChildren<Toggle>())
            if (other != this && other->group_ == group_) other->set(false);
    changed.raise(on);
}
void Toggle::show() {
    if (Node* mark = node().findDeep("Checkmark")) mark->setActive(on_);
}

// ---- sliders

void Slider::read(const Attributes& attributes) {
    interactable = attributes.yes("interactable", true);
    value_ = attributes.number("value");
}
void Slider::set(float value) {
    value = std::clamp(value, 0.f, 1.f);
    if (value == value_) return;
    value_ = value;
    place();
    changed.raise(value);
}
void Slider::place() {
    const Rect track = node().rect();
    if (handle_) {
        const float reach = std::max(0.f, track.w - handle_->size().x);
        handle_->setLocal({track.x + handle_->size().x / 2 + reach * value_, handle_->local().y});
    }
    if (fill_) fill_->setAnchors({0, 0}, {value_, 1});
}
void Slider::onDown(const Pointer& pointer) {
    if (!interactable) return;
    // A finger on the handle holds it where it touched it; beside it, the handle comes to the finger.
    const float at = node().toCanvas().inverse()(pointer.position).x;
    const float off = handle_ ? at - handle_->local().x : 0;
    grabbedAt_ = handle_ && std::abs(off) <= handle_->size().x / 2 ? off : 0;
}
void Slider::onBeginDrag(const Pointer&) {
    if (interactable) grabbed.raise();
}
void Slider::onDrag(const Pointer& pointer) {
    if (!interactable) return;
    const Rect track = node().rect();
    const float handle = handle_ ? handle_->size().x : 0;
    const float at = node().toCanvas().inverse()(pointer.position).x - grabbedAt_;
    set((at - track.x - handle / 2) / std::max(1.f, track.w - handle));
}
void Slider::onEndDrag(const Pointer&) {
    if (interactable) released.raise();
}

} // namespace stage
