#include "core/navigation/SelectScrollObject.h"

#include "core/navigation/KeyboardNavigation.h"

namespace abacoro {
namespace {
constexpr int TopRows = 2; // these show the very beginning of the list
}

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
    // Where only a few rows fit, that alone would leave the entry cut by the edge.
    const Rect view = itemScrollbar->node().rect();
    const Rect entry = UIExtensions::TransformBoundsTo(node(), itemScrollbar->node());
    const bool isCut = entry.y < view.y || entry.y + entry.h > view.y + view.h;
    if (isUseExtensionMethod || isCut) OnScrollToCurrentItem();
}

// The mouse takes over.
void SelectScrollObject::frame() {
    Input& input = world().input;
    if (!input.mouseWentDown() || !input.focus()) return;
    KeyboardNavigationController::Instance().ResetHighlightImageProperties();
    input.setFocus(nullptr);
}

} // namespace abacoro
