// What many screens do with their nodes.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Node.h"

namespace abacoro {

inline void destroyChildren(Node& parent) {
    while (parent.childCount() > 0) parent.child(0).destroy();
}

// Shows it. If it is shown already, its particles and machines begin again.
inline void showAnew(Node& node) {
    node.setActive(false);
    node.setActive(true);
}

} // namespace abacoro
