// Help that comes when the child has done nothing for a while, unless the grown-ups have switched hints off.
#pragma once

#include <functional>

#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro {

class Hints {
public:
    explicit Hints(Component& owner) : owner_(owner) {}

    // Makes the routine that shows the hint: [this] { return wiggleAnswer(); }
    using Hint = std::function<Routine()>;
    // Both take the place of the hint that was due; one that is being shown goes on until the next one begins.
    void after(float delay, Hint hint);
    void every(float delay, Hint hint);
    // None is due any more, and the one that is being shown ends.
    void stop();

private:
    void show(const Hint& hint);
    Component& owner_;
};

} // namespace abacoro
