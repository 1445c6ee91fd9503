// Everything that runs: the scene, its clock and the order of a frame. There is one World.
//
// A frame is always the same: input, `started`, `frame`, routines, delayed calls, tweens, figures and machines,
// `started` of everything spawned meanwhile, layout, end-of-frame routines, drawing.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <random>
#include <string_view>
#include <vector>

#include "stage/scene/Event.h"
#include "stage/scene/Input.h"
#include "stage/scene/Node.h"

namespace stage {

class Painter;
class Scheduler;

// Seconds since the start. Game time can be slowed or stopped, real time cannot.
struct Clock {
    double game = 0; // waits, tweens, calls, animations
    double real = 0; // the input gate and the few places that say so
    float scale = 1; // game time for each real second
    float frame = 0; // game seconds since the last frame
    float realFrame = 0;
    long frames = 0;
};

// Owns the scene and runs it, one frame after the other. Everybody may ask it for nodes, time, input and chance.
class World {
public:
    World();
    ~World();

    Clock clock;
    Input input;
    // Begins to load a picture that will be shown soon; does nothing where nothing is drawn.
    std::function<void(std::string_view)> prefetch = [](std::string_view) {};

    // The canvas that every scene hangs in.
    Node& canvas() { return *canvas_; }
    // 1136 x 640 at 16:9; taller shapes get more height (up to 1082), wider ones more width. A reference height of
    // 640 can be kept on every shape.
    void setScreen(Vec2 pixels);
    Vec2 screen() const { return screen_; }
    void setReferenceHeight(float least, float most);
    // Shows everything in a band of this shape (width by height) in the middle of the screen; 0 fills the screen.
    void setBand(float ratio);
    Vec2 canvasSize() const { return canvas_->size(); }
    float pixelsPerUnit() const { return pixelsPerUnit_; }
    Event<> screenChanged;

    // The app's notices: minimised is paused, restored is resumed; closing is paused and then quit.
    void pause(bool on);
    Event<bool> paused;
    Event<bool> focused;
    Event<> quitting;
    void quit() { quits_ = true; }
    bool quits() const { return quits_; }

    // The first shown node of that name, anywhere.
    Node* find(std::string_view name);

    // One frame of real time. Without a painter nothing is drawn.
    void step(float realSeconds);
    void draw(Painter& painter);
    // Only this node and what is in it, as opaque as by itself, with the middle of its rectangle as the origin.
    void drawAlone(Painter& painter, Node& top);

    // Questions, answers and rewards draw from the first, decoration from the second.
    std::mt19937 chance;
    std::mt19937 decoration;
    void seed(unsigned number);
    // A screen opens, or is in front again: both begin anew from the seed, its name and how often that has happened.
    // So what one screen draws changes nothing on any other.
    void seedFor(const std::string& screen);
    // A source of its own, for an order that lasts over many screens.
    std::mt19937 stream(std::string_view name, unsigned turn = 0) const;

    // All that is switched on, back to front: used for drawing, touches and the robot.
    struct Painted {
        Node* node;
        float opacity;
        const Rect* clip; // null if nothing clips it
        bool touchable;   // neither it nor a parent lets touches through
    };
    const std::vector<Painted>& paintOrder() { return paintOrder(*canvas_); }
    // The topmost node under a point of the canvas that catches touches.
    Node* nodeAt(Vec2 onCanvas);

    Scheduler& scheduler() { return *scheduler_; }

private:
    friend class Node;
    friend class Component;

    void create(Component& component);
    void activate(Component& component);
    void deactivate(Component& component);
    void runStarts();
    void bury(std::unique_ptr<Node> node);
    const std::vector<Painted>& paintOrder(Node& top);
    void draw(Painter& painter, Node& top, Vec2 shift);
    void gather(Node& node, Painted parent, std::size_t group);

    std::unique_ptr<Scheduler> scheduler_;
    std::vector<Ref<Component>> frames_, animated_, arranged_, starts_;
    std::vector<std::unique_ptr<Node>> graves_;
    std::unique_ptr<Node> canvas_;
    Vec2 screen_{1136, 640};
    float leastHeight_ = 640, mostHeight_ = 1082, band_ = 0, pixelsPerUnit_ = 1;
    bool quits_ = false;
    unsigned seed_ = 0;
    std::map<std::string, unsigned> turns_;

    // What is painted with an order of its own. The lists are used again in every frame, so that nothing is allocated.
    struct Group {
        Layer layer;
        int order;
        std::size_t found; // how many were there before it
        std::vector<Painted> nodes;
    };
    std::size_t addGroup(Layer layer, int order);
    std::vector<Group> groups_;
    std::size_t groupCount_ = 0;
    std::deque<Rect> clips_;
    std::vector<Painted> painted_;
};

World& world();

} // namespace stage
