// The log on the bank with the three signs. They never run out: one that was placed grows again.
#pragma once

#include <optional>

#include "base/Stage.h"
#include "modes/counting/sums/Comparison.h"
#include "stage/scene/Component.h"

namespace abacoro::counting::sums {

class SignTray : public Component {
public:
    void enter();
    // It comes empty, and after a while the signs pop up one by one.
    Routine enterForFirstTime();
    void leave();

    Node& chip(CompareOperatorType type) const;
    // Of the chip to which this node belongs.
    std::optional<CompareOperatorType> signOf(const Node& part) const;
    Routine growAgain(Ref<Node> chip);

private:
    Child<Node> greater_{this, "Holder_1/GreaterThanOperator"};
    Child<Node> equal_{this, "Holder_2/EqualToOperator"};
    Child<Node> less_{this, "Holder_3/LessThanOperator"};
};

} // namespace abacoro::counting::sums
