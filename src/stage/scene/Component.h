// What a node can do: a picture, a button, a whole game. Components live on nodes and are made by
// Node::add or by a template.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/base/Geometry.h"
#include "stage/base/Object.h"
#include "stage/scene/Routine.h"

namespace stage {

class Node;
class Painter;
class Component;
class Attributes;
struct ComponentKind;

// One finger (or the mouse, as finger 0) on its way over the screen.
struct Pointer {
    int finger = 0;
    Vec2 position; // canvas, as every position that nodes are asked for "on the canvas"
    Vec2 moved;    // since the last notice
    Vec2 pressed;  // where it went down
    Ref<Node> dragged;
    bool isTakenAway = false; // it did not go up: the app was put away, or the system wanted the touch
};

// The base of all of them. A class overrides the steps and events that it needs and is spared the others. Its routines,
// calls and subscriptions end with it.
class Component : public Object {
public:
    Node& node() const { return *node_; }

    // Its own switch. Off: no frames, no pointer events, no drawing.
    bool isOn() const { return on_; }
    void setOn(bool on);
    // Switched on, on a node that is shown.
    bool isActive() const { return active_; }

    // Runs a routine that belongs to this component: at once up to its first wait, then until it is done or the
    // component goes inactive. On an inactive component none starts.
    RunningRoutine start(Routine routine) { return start({}, std::move(routine)); }
    RunningRoutine start(std::string_view name, Routine routine);
    // Ends all routines of that name; without a name, all of this component.
    void stop(std::string_view name);
    void stopAll();

    // Delayed calls. They outlive hiding and end with the component's destruction.
    void call(std::string_view name, float seconds, std::function<void()> what);
    void callEvery(std::string_view name, float first, float every, std::function<void()> what);
    void cancelCalls(std::string_view name);
    void cancelCalls();
    bool isCallPending(std::string_view name) const;

    // Touches stop at this component where it is painted: pictures and texts say yes unless their template says no.
    bool catchesTouches = false;

    // Template attributes; called once, before anything else. Everything about the component's look is set here.
    virtual void read(const Attributes&) {}
    void keepSource(std::shared_ptr<const Attributes> source) { source_ = std::move(source); }
    // This is a fresh copy of the original: take over what may have changed since the template was read. Every field,
    // and each that is added later, comes along with
    //     void copied(const Component& original) override { *this = static_cast<const Slider&>(original); }
    // except that events have no listeners yet and Child members lead into the copy. A second line sets back what is
    // only true of the original, such as the finger that holds it. A derived class with fields needs lines of its own,
    // and one with members that hold on to their component, such as `Speech speech_{*this}`, names its fields one by
    // one.
    virtual void copied(const Component& /*original*/) {}

    // What the pointer does on this node, or on children that do not take the event themselves. A component that
    // overrides one of them takes that kind of event. Order of a gesture: enter, down, begin drag, drag, up, drop,
    // end drag, exit; of a tap: enter, down, up, click, exit.
    virtual void onEnter(const Pointer&) {}
    virtual void onExit(const Pointer&) {}
    virtual void onDown(const Pointer&) {}
    virtual void onUp(const Pointer&) {}
    virtual void onClick(const Pointer&) {}
    virtual void onBeginDrag(const Pointer&) {}
    virtual void onDrag(const Pointer&) {}
    virtual void onEndDrag(const Pointer&) {}
    virtual void onDrop(const Pointer&) {}
    // Keyboard focus came, went, or its confirm key was pressed.
    virtual void onSelect() {}
    virtual void onDeselect() {}
    virtual void onSubmit() {}

    // The steps of its life; see the table in Node.h.
    virtual void created() {}
    virtual void activated() {}
    virtual void started() {}
    virtual void frame() {}
    virtual void deactivated() {}
    virtual void destroyed() {}

    // Clips, machines, particles: after all tweens of the frame. Seconds of game time since the last frame.
    virtual void animate(float /*seconds*/) {}
    // Puts children in their places, after everything has moved and before anything is drawn.
    virtual void arrange() {}
    // Paints in the node's own coordinates: the pivot is the origin, `place` leads to the canvas.
    virtual void draw(Painter&, const Affine& /*place*/, Color /*tint*/) {}

    // Used by Event: a subscription made inside `activated` lasts for this activation only.
    int activation() const { return activation_; }
    const ComponentKind& kind() const { return *kind_; }
    bool isInActivated() const { return inActivated_; }
    // While `created` runs; it may start routines already, since it becomes active right after.
    bool isBeingCreated() const { return inCreated_; }

protected:
    Component& operator=(const Component&) { return *this; } // for `copied`: each keeps its own node and life

private:
    friend class Node;
    friend class World;
    friend class ChildBase;

    void findChildren(); // fills the Child members that are still empty

    Node* node_ = nullptr;
    const ComponentKind* kind_ = nullptr;
    std::shared_ptr<const Attributes> source_; // what `read` was called with, for copies
    std::vector<class ChildBase*> children_;
    int activation_ = 0;
    bool on_ = true, active_ = false, createdDone_ = false, startedDone_ = false, inActivated_ = false,
         inCreated_ = false;
};

// What the stage knows of a component's class: how to make one, and which steps and events it overrides, so that no
// frame is spent on the others.
struct ComponentKind {
    std::unique_ptr<Component> (*make)();
    bool frames, animates, arranges, draws;
    bool clicks, downs, drags, drops, enters, selects;
};
template <class T> const ComponentKind& kindOf();

// A child node or component that a class needs, declared once by its path below the component's node:
//     Child<Button> yes{this, "MainContent/btn_Yes"};
// It is looked up when the template is loaded, before `created`, hidden ones too. A missing one is logged unless it
// is declared optional; using it then throws Absent, and so does `get`, which answers null for an optional one.
enum class Need { Required, Optional };

class ChildBase {
public:
    ChildBase(Component* owner, std::string_view path, Need need);
    ChildBase(const ChildBase&) = delete;
    ChildBase& operator=(const ChildBase&) { return *this; } // Node::copy fills it anew
    virtual ~ChildBase() = default;

protected:
    friend class Node;
    friend class Component;
    virtual bool fill(Node* found) = 0; // false if the node lacks the component
    virtual Node* target() const = 0;
    virtual std::string_view wanted() const = 0;
    std::string path_;
    Need need_;
};

template <class T> class Child : public ChildBase {
public:
    Child(Component* owner, std::string_view path, Need need = Need::Required) : ChildBase(owner, path, need) {}
    T* get() const { return need_ == Need::Optional ? found_.get() : &*found_; }
    T* operator->() const { return &*found_; }
    T& operator*() const { return *found_; }
    explicit operator bool() const { return bool(found_); }
    operator Ref<T>() const { return found_; }

private:
    bool fill(Node* found) override;
    Node* target() const override;
    std::string_view wanted() const override;
    Ref<T> found_;
};

} // namespace stage

#include "stage/scene/Node.h"
