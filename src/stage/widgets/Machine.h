// Small state machines: most pictures move by named states and triggers. They are data beside the templates,
// "Objects/Machines/<name>.xml":
//
//     <machine start="Idle">
//       <state name="Idle"/>
//       <state name="WrongMatch" next="Idle">
//         <move to="-14 0" in="0.08"/> <move to="14 0" at="0.08" in="0.1"/> <move to="0 0" at="0.18" in="0.08"/>
//         <notice name="AnimationFinish" at="0.26"/>
//       </state>
//       <state name="Hover" loop="yes"> <move to="0 10" in="0.6" ease="in-out-sine"/> … </state>
//       <go from="Idle" to="Hover" when="Blend=2"/>
//     </machine>
//
// A step moves, scales, turns or fades the node, or the child that `child` names, between `at` and `at` + `in` seconds,
// on top of the placement that the code gives it; `from` sets a value first. <tint to="#FF8080"/> colours what that
// node itself paints (white leaves it as it is). <show child="…"/> and <hide child="…"/> switch it. A state ends with
// its last step, or after `seconds`; then `next` follows, or its last pose stays. What a state does not mention goes
// back to rest. A trigger plays the state of that name, or what a <go on="trigger" …/> leads to.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/scene/Event.h"
#include "stage/scene/Tween.h"

namespace stage {

struct MachinePlan;

class Machine : public Component {
public:
    Event<std::string> notice; // named moments inside states
    Event<std::string> ended;  // a state was played to its end, by its name
    // Each change of state, however it came about: first the one that was left. A loop's next pass is none.
    Event<std::string> entered, left;

    // Does nothing on a hidden node, or if the machine knows no such trigger. It acts at once or not at all: none
    // is kept for later, so none ever has to be taken back.
    void trigger(std::string_view name);
    // A parameter that conditions ask: a whole number, or 0 and 1.
    void set(std::string_view parameter, int value);
    // From that part of its length, 0 to 1. The notices before it are left out.
    void play(std::string_view state, float from = 0);
    const std::string& state() const;
    // In seconds, of one pass; 0 if there is no such state.
    float length(std::string_view state) const;
    float length() const { return length(state()); }
    // What its states move, show or hide but the node does not have.
    std::vector<std::string> missingChildren() const;
    bool frozen = false;

    void read(const Attributes& attributes) override; // machine="…"
    void copied(const Component& original) override;
    void activated() override; // hidden and shown again, it starts over
    void deactivated() override;
    void animate(float seconds) override;

private:
    struct Part; // a node that the machine moves
    void enter(int state, float from = 0);
    void rewind(float to);
    void follow();
    void pose();
    Part& part(const std::string& child);

    std::string name_;
    std::shared_ptr<const MachinePlan> plan_;
    std::map<std::string, int, std::less<>> parameters_;
    std::vector<Part> parts_;
    int state_ = -1;
    int entries_ = 0; // tells whether a listener has changed the state
    float passed_ = 0, told_ = 0, skipped_ = 0;
    bool done_ = false;
};

// Triggers the node's machine, if it has one.
void trigger(const Node& node, std::string_view name);

} // namespace stage
