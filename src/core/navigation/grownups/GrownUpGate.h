// The one way to everything that is for grown-ups: a question that a small child cannot answer. Whoever has something
// behind it registers that in their own file,
//
//     const Registered<GateTarget> target{{Target::SelectLangugage, [] { … }}};
//
// and whoever leads there calls `askGrownUp`. Neither knows the other, nor the gate's screen.
#pragma once

#include <functional>

#include "base/Registry.h"
#include "data/ConstantData.h"

namespace abacoro {

using Target = ConstantData::ScreenToOpen;

struct GateTarget {
    Target place;
    // After a right answer. The gate is still on top then, and `closeGate` takes it away.
    std::function<void()> open;
};

// Null while nothing is behind the gate under this name: a button that leads only there is not shown.
const GateTarget* gateTarget(Target target);
// Opens the gate, unless it is open already.
void askGrownUp(Target target);
void closeGate();

// The same question before another child may play. `answered` is called once: with true after a right answer, with
// false if the gate is closed without one.
void askToSwitchChild(std::function<void(bool passed)> answered);

// For that gate: hands on its outcome. Only the first call does something.
void answerSwitch(bool passed);

} // namespace abacoro
