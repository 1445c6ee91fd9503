#include "core/navigation/keyboard/SelectScrollObject.h"

#include <algorithm>

#include "core/navigation/keyboard/KeyboardNavigation.h"

namespace abacoro {
namespace {
constexpr int TopRows = 2; // these show the very beginning of the list
constexpr float Clearance = 56;

// How far something has to move along one axis to lie within the view.
float wayIn(float middle, float length, float viewMiddle, float viewLength) {
    const float play = std::max(0.f, (viewLength - length) / 2 - Clearance), off = middle - viewMiddle;
    return std::clamp(off, -play, play) - off;
}

} // namespace

Rect UIExtensions::TransformBoundsTo(const Node& source, const Node& target) {
    return (target.toCanvas().inverse() * source.toCanvas()).around(source.rect());
}

void UIExtensions::ScrollToCeneter(ScrollView& scrollRect, const Node& target) {
    const Node& view = scrollRect.node();
    const float range = TransformBoundsTo(view.need("Content"), view).h - view.rect().h;
    if (range <= 0) return;
    const float offset = view.rect().middle().y - TransformBoundsTo(target, view).middle().y;
    scrollRect.stopMoving();
    scrollRect.setPosition(scrollRect.position() - Vec2{0, offset / range});
}

void UIExtensions::ScrollIntoSight(const Node& target) {
    for (Node* above = target.parent(); above; above = above->parent()) {
        ScrollView* list = above->get<ScrollView>();
        if (!list) continue;
        const Rect view = above->canvasRect(), it = target.canvasRect();
        const Vec2 hidden = above->need("Content").canvasRect().size() - view.size();
        Vec2 position = list->position();
        if (hidden.x > 0) position.x -= wayIn(it.middle().x, it.size().x, view.middle().x, view.size().x) / hidden.x;
        if (hidden.y > 0) position.y -= wayIn(it.middle().y, it.size().y, view.middle().y, view.size().y) / hidden.y;
        list->setPosition({std::clamp(position.x, 0.f, 1.f), std::clamp(position.y, 0.f, 1.f)});
    }
}

SelectScrollObject& SelectScrollObject::attach(Node& entry, ScrollView& view, int row, int rows) {
    SelectScrollObject* known = entry.get<SelectScrollObject>();
    SelectScrollObject& follower = known ? *known : entry.add<SelectScrollObject>();
    follower.itemScrollbar = view;
    follower.Row_ID = row;
    follower.TotalNoOFRow = rows;
    return follower;
}

void SelectScrollObject::OnScrollToCurrentItem() {
    if (itemScrollbar) UIExtensions::ScrollToCeneter(*itemScrollbar, node());
}

void SelectScrollObject::onSelect() {
    if (!itemScrollbar || world().input.mouseWentDown()) return;
    const float down = Row_ID <= TopRows ? 0 : float(Row_ID) / float(TotalNoOFRow);
    itemScrollbar->stopMoving();
    itemScrollbar->setPosition({itemScrollbar->position().x, 1 - down});
    if (isUseExtensionMethod) return OnScrollToCurrentItem();
    UIExtensions::ScrollIntoSight(node()); // where only a few rows fit, the edge may still cut the entry
}

// The mouse takes over.
void SelectScrollObject::frame() {
    Input& input = world().input;
    if (!input.mouseWentDown() || !input.focus()) return;
    KeyboardNavigationController::Instance().ResetHighlightImageProperties();
    input.setFocus(nullptr);
}

} // namespace abacoro
