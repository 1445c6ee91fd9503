// What answers to fingers and keys: buttons, toggles and sliders.
#pragma once

#include <string>

#include "stage/scene/Event.h"
#include "stage/scene/Focusable.h"

namespace stage {

// Sinks under the finger and springs back.
class Button : public Focusable {
public:
    Event<> clicked;
    // Off: it stays as it is but does not answer. Its node and those above can switch it off, too.
    bool interactable = true;
    bool answers() const;
    bool canFocus() const override { return answers(); }

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const Button&>(original); }
    void onEnter(const Pointer&) override;
    void onExit(const Pointer&) override { rise(); }
    void onClick(const Pointer&) override { press(); }
    void onSubmit() override { press(); }
    void deactivated() override { rise(); }
    // What a tap does; a test or another button may call it as well.
    void press();

private:
    void rise();
    bool sunk_ = false;
};

// On or off; in a group (all toggles of one parent node with the same group name) only one is on.
class Toggle : public Button {
public:
    Event<bool> changed; // whoever changed it
    bool on() const { return on_; }
    void set(bool on);

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const Toggle&>(original); }
    void created() override;
    void activated() override { show(); }

private:
    void show(); // the child "Checkmark", if there is one
    std::string group_;
    bool on_ = false;
};

// A handle on a track, 0 to 1 from left to right, dragged or set. The child "Handle" moves, the child "Fill" grows.
class Slider : public Focusable {
public:
    Event<float> changed; // whoever changed it
    Event<> grabbed, released;
    bool interactable = true;
    float value() const { return value_; }
    void set(float value);

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const Slider&>(original); }
    void created() override { place(); }
    void onDown(const Pointer& pointer) override;
    void onBeginDrag(const Pointer& pointer) override;
    void onDrag(const Pointer& pointer) override;
    void onEndDrag(const Pointer& pointer) override;

private:
    void place();
    Child<Node> handle_{this, "Handle", Need::Optional};
    Child<Node> fill_{this, "Fill", Need::Optional};
    float value_ = 0;
    float grabbedAt_ = 0;
};

// Catches touches where nothing is painted: a larger area around a small thing, or a whole screen.
class TouchArea : public Component {
public:
    TouchArea() { catchesTouches = true; }
};

} // namespace stage
