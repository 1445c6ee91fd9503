#include "stage/Controls.h"

#include <algorithm>
#include <cmath>

#include "stage/Template.h"
#include "stage/Tween.h"
#include "stage/World.h"

namespace stage {
namespace {
const ComponentType<Focusable> focusableType{"Focusable"};
const ComponentType<Button> buttonType{"Button"};
const ComponentType<Toggle> toggleType{"Toggle"};
const ComponentType<Slider> sliderType{"Slider"};
const ComponentType<TouchArea> touchAreaType{"TouchArea"};

// A pressed button goes down, but a finger at its edge stays on it.
constexpr float SinkDepth = 4, SinkScale = 0.95f, SinkMargin = 10, RiseSeconds = 0.16f;

void gatherFocusable(Node& node, std::vector<Focusable*>& all) {
    if (!node.isShown()) return;
    if (auto* one = node.get<Focusable>(); one && one->canFocus()) all.push_back(one);
    for (int i = 0; i < node.childCount(); ++i) gatherFocusable(node.child(i), all);
}
} // namespace

// ---- focus

Node* Focusable::neighbour(std::string_view key, Node* within) const {
    struct Way {
        std::string_view key;
        Ref<Node> Focusable::*set;
        Vec2 direction;
    };
    static const Way ways[] = {{"Up", &Focusable::up, {0, 1}},
                               {"Down", &Focusable::down, {0, -1}},
                               {"Left", &Focusable::left, {-1, 0}},
                               {"Right", &Focusable::right, {1, 0}}};
    const auto way = std::find_if(std::begin(ways), std::end(ways), [&](const Way& w) { return w.key == key; });
    if (way == std::end(ways)) return nullptr;
    if (const Ref<Node>& chosen = this->*way->set) {
        const auto* there = chosen->get<Focusable>();
        if (there && there->canFocus()) return chosen.get();
    }
    if (!searches) return nullptr;
    // The nearest one that way, where going aside costs double.
    std::vector<Focusable*> all;
    gatherFocusable(within ? *within : world().canvas(), all);
    Node* best = nullptr;
    float least = 1e9f;
    for (Focusable* one : all) {
        const Vec2 to = one->node().position() - node().position();
        const float along = to.x * way->direction.x + to.y * way->direction.y;
        if (one == this || along < 1) continue;
        const float aside = std::abs(to.x * way->direction.y) + std::abs(to.y * way->direction.x);
        if (along + 2 * aside >= least) continue;
        least = along + 2 * aside;
        best = &one->node();
    }
    return best;
}

// ---- buttons

void Button::read(const Attributes& attributes) { interactable = attributes.yes("interactable", true); }
void Button::copied(const Component& original) { interactable = static_cast<const Button&>(original).interactable; }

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
void Toggle::copied(const Component& original) {
    Button::copied(original);
    on_ = static_cast<const Toggle&>(original).on_;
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
void Slider::follow(const Pointer& pointer) {
    if (!interactable) return;
    const Rect track = node().rect();
    const float handle = handle_ ? handle_->size().x : 0;
    const float at = node().toCanvas().inverse()(pointer.position).x - grabbedAt_;
    set((at - track.x - handle / 2) / std::max(1.f, track.w - handle));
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
void Slider::onDrag(const Pointer& pointer) { follow(pointer); }
void Slider::onEndDrag(const Pointer&) {
    if (interactable) released.raise();
}

} // namespace stage
