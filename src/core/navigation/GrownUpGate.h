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

} // namespace abacoro
