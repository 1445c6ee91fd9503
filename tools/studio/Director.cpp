#include "Director.h"

#include "Cues.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace abacoro::studio {
namespace {

constexpr float Changeover = 0.8f; // seconds from one shot to the next

// In the place of what the app does with a borrowed set: nobody taps in a film.
class LeftOut : public Component {
public:
    void read(const Attributes& attributes) override {
        for (const pugi::xml_attribute one : attributes.element().attributes()) attributes.text(one.name());
    }
};

// The garden's distance follows the camera here, as it follows the child's finger in the app.
class Parallax : public Component {
public:
    void read(const Attributes& attributes) override { pace_ = attributes.number("pace", 1); }
    void arrange() override {
        const Node& garden = *node().parent();
        const float scrolled = garden.toCanvas().inverse()({}).x - garden.rect().x - world().canvasSize().x / 2;
        node().setAnchored({scrolled * (1 - pace_), 0});
    }

private:
    float pace_ = 1;
};
const ComponentType<Parallax> parallax{"Parallax"};

} // namespace

Director::Director(const Script& script) : script_(script) {
    for (const std::string& name : script.leftOut) registerComponent(name, kindOf<LeftOut>(), {});
    world().setScreen({Width, Height});
}

bool Director::advance() {
    ++frame_;
    if (now() >= script_.length) return false;
    while (shotsBegun_ < script_.shots.size() && script_.shots[shotsBegun_].from <= now())
        putUp(script_.shots[shotsBegun_++]);
    while (running_.size() > 1 && now() >= running_[1].shot->from + Changeover) {
        running_.front().frame->destroy();
        running_.pop_front();
    }
    for (Running& one : running_)
        while (one.cuesGiven < one.shot->cues.size() && one.shot->cues[one.cuesGiven].time <= now())
            follow(one.shot->cues[one.cuesGiven++], *one.set);
    // Nothing is heard of this: it moves the mouths.
    while (soundsBegun_ < script_.heard.size() && script_.heard[soundsBegun_].time <= now())
        sounds().channel("film").playOnce(script_.heard[soundsBegun_++].clip);
    world().step(1.f / FramesPerSecond);
    return true;
}

void Director::putUp(const Shot& shot) {
    world().seed(1); // so that a change to one shot leaves the confetti of the others alone
    Node& frame = world().canvas().addChild(shot.set);
    frame.setSize(world().canvasSize());
    Node* const set = spawn(shot.set, frame);
    if (!set) throw std::runtime_error(shot.set + " cannot be put up");
    running_.push_back({&shot, &frame, set});
}

Director::View Director::view() const {
    const Running& last = running_.back();
    if (running_.size() == 1) return {*last.frame, nullptr, 1, false};
    return {*last.frame, running_[running_.size() - 2].frame, (now() - last.shot->from) / Changeover,
            last.shot->opensAsCircle};
}

} // namespace abacoro::studio
