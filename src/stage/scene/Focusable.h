// What the arrow keys move between.
#pragma once

#include <string_view>

#include "stage/scene/Component.h"

namespace stage {

// Can have the keyboard focus. Neighbours that are not set are searched on the screen, in the direction of the key.
class Focusable : public Component {
public:
    Ref<Node> up, down, left, right;
    bool searches = true;
    void copied(const Component& original) override { *this = static_cast<const Focusable&>(original); }
    virtual bool canFocus() const { return isActive(); }
    // `within`: only among the nodes of that screen.
    Node* neighbour(std::string_view key, Node* within = nullptr) const;
};

} // namespace stage
