// A figure that is lent to a screen. It always comes home: its owner calls it back, or the screen is hidden or removed,
// and then it goes home first.
#pragma once

#include <functional>

#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro {

class Loan : public Component {
public:
    // Puts the figure below `to`; what moved it until now stops. `goHome` is called when `to` goes.
    static void begin(Node& figure, Node& to, std::function<void()> goHome);

protected:
    void deactivated() override;

private:
    Ref<Node> figure_;
    std::function<void()> goHome_;
};

} // namespace abacoro
