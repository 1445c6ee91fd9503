// For lines that are put together from several texts: digits differ much in width from script to script.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Node.h"
#include "stage/text/Text.h"

namespace abacoro {

// Makes the node as wide as its text is at full size, and gives that width.
inline float widenToText(Text& text) {
    constexpr float Plenty = 2000, Air = 4;
    Node& node = text.node();
    node.setSize({Plenty, node.size().y});
    node.setSize({text.block().needed().x + Air, node.size().y});
    return node.size().x;
}

} // namespace abacoro
