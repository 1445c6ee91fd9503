#include "stage/scene/Overlap.h"

#include <algorithm>

#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace stage {
namespace {
const ComponentType<OverlapArea> type{"OverlapArea"};

using Notice = void (Component::*)(Node&);

void tellBoth(const Ref<Node>& one, const Ref<Node>& other, Notice notice) {
    for (const auto& [listener, met] : {std::pair(one, other), std::pair(other, one)})
        tell(listener.get(), &ComponentKind::overlaps, [&](Component& component) {
            if (met) (component.*notice)(*met);
        });
}
} // namespace

void OverlapArea::read(const Attributes& attributes) { margin = attributes.number("margin"); }
void OverlapArea::copied(const Component& original) { margin = static_cast<const OverlapArea&>(original).margin; }
void OverlapArea::activated() { world().overlaps.add(*this); }
void OverlapArea::deactivated() { world().overlaps.remove(*this); }
Rect OverlapArea::area() const { return node().canvasRect().grown({margin, margin}); }

void Overlaps::remove(OverlapArea& area) {
    std::erase_if(areas_, [&](const auto& a) { return !a || a == &area; });
    std::erase_if(meeting_, [&](const Pair& p) { return p.first == &area || p.second == &area; });
}

std::vector<Ref<Node>> Overlaps::touching(const Rect& box) const {
    std::vector<Ref<Node>> found;
    for (const auto& area : areas_)
        if (area && area->area().overlaps(box)) found.emplace_back(area->node());
    return found;
}

void Overlaps::run() {
    if (areas_.size() < 2) return;
    std::vector<Pair> now;
    for (std::size_t i = 0; i < areas_.size(); ++i)
        for (std::size_t j = i + 1; j < areas_.size(); ++j)
            if (areas_[i] && areas_[j] && areas_[i]->area().overlaps(areas_[j]->area()))
                now.emplace_back(areas_[i], areas_[j]);
    const std::vector<Pair> before = std::exchange(meeting_, now);
    for (const Pair& pair : before)
        if (pair.first && pair.second && std::find(now.begin(), now.end(), pair) == now.end())
            tellBoth(pair.first->node(), pair.second->node(), &Component::onOverlapExit);
    for (const Pair& pair : now)
        if (pair.first && pair.second) {
            const bool met = std::find(before.begin(), before.end(), pair) != before.end();
            tellBoth(pair.first->node(), pair.second->node(),
                     met ? &Component::onOverlapStay : &Component::onOverlapEnter);
        }
}

} // namespace stage
