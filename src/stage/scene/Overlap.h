// Areas that notice when they meet: a piece that is moved over its target, a duster over chalk dots. No physics.
#pragma once

#include <utility>
#include <vector>

#include "stage/scene/Component.h"

namespace stage {

// Makes the node's rectangle take part. The notices go to all components of both nodes.
class OverlapArea : public Component {
public:
    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;
    void activated() override;
    void deactivated() override;
    Rect area() const; // on the canvas

    float margin = 0; // larger than the node by so much on each side; negative: smaller
};

// All areas that are shown. Once a frame it compares them and gives the notices.
class Overlaps {
public:
    void add(OverlapArea& area) { areas_.emplace_back(area); }
    void remove(OverlapArea& area);
    // The nodes whose areas overlap a rectangle of the canvas at this moment, in the order in which they were shown.
    std::vector<Ref<Node>> touching(const Rect& box) const;
    void run(); // once a frame, after everything has moved

private:
    using Pair = std::pair<Ref<OverlapArea>, Ref<OverlapArea>>;
    std::vector<Ref<OverlapArea>> areas_;
    std::vector<Pair> meeting_;
};

} // namespace stage
