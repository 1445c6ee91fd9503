#include "Controls.h"

#include <algorithm>

#include "stage/scene/World.h"

namespace robot {

using namespace stage;

namespace {

template <class Fits> bool has(const Node& node, Fits fits) {
    return std::ranges::any_of(node.components(), [&](const auto& one) { return one->isActive() && fits(*one); });
}
bool catches(const Component& one) { return one.catchesTouches; }
bool drags(const Component& one) { return one.kind().drags; }
bool answers(const Component& one) { return one.kind().clicks || one.kind().downs || one.kind().drags; }
bool receives(const Component& one) { return one.kind().drops; }

Rect shownPart(const World::Painted& painted) {
    const Rect area = painted.node->canvasRect().common(world().canvas().rect());
    return painted.clip ? area.common(*painted.clip) : area;
}

} // namespace

std::vector<Control> controlsInReach() {
    constexpr Vec2 Tries[]{{0.5f, 0.5f}, {0.2f, 0.8f}, {0.8f, 0.2f}, {0.8f, 0.8f}, {0.2f, 0.2f}};
    std::vector<Control> controls;
    std::vector<Rect> above;
    const auto& all = world().paintOrder();
    for (auto painted = all.rbegin(); painted != all.rend(); ++painted) {
        if (!painted->touchable || !has(*painted->node, catches)) continue;
        const Rect area = shownPart(*painted);
        if (area.w <= 0 || area.h <= 0) continue;
        Node* taker = painted->node;
        while (taker && !has(*taker, answers)) taker = taker->parent();
        Node* node = taker ? taker : painted->node;
        if (std::ranges::find(controls, node, &Control::node) == controls.end())
            for (const Vec2 part : Tries) {
                const Vec2 at{area.x + area.w * part.x, area.y + area.h * part.y};
                if (std::ranges::any_of(above, [at](const Rect& cover) { return cover.contains(at); })) continue;
                controls.push_back({node, at, taker != nullptr, has(*node, drags)});
                break;
            }
        above.push_back(area);
    }
    return controls;
}

std::vector<Vec2> dropPlaces() {
    std::vector<Vec2> places;
    for (const World::Painted& painted : world().paintOrder())
        if (has(*painted.node, receives))
            if (const Rect area = shownPart(painted); area.w > 0 && area.h > 0) places.push_back(area.middle());
    return places;
}

} // namespace robot
