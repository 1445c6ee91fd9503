#include "stage/widgets/Layout.h"

#include <algorithm>
#include <cmath>

#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace stage {
namespace {
const ComponentType<Arrangement> arrangementType{"Arrangement"};
const ComponentType<ScrollView> scrollType{"ScrollView"};

// A released list runs on and loses most of its speed in a second.
constexpr float SpeedLeftAfterSecond = 0.08f;
constexpr float Standstill = 4;
} // namespace

// ---- rows, columns, grids

void Arrangement::read(const Attributes& attributes) {
    columns = attributes.whole("columns");
    gap = attributes.pair("gap");
    cell = attributes.pair("cell");
    const std::string side = attributes.text("align", "middle");
    align = side == "left" ? 0 : side == "right" ? 1 : 0.5f;
}
void Arrangement::copied(const Component& original) {
    const auto& from = static_cast<const Arrangement&>(original);
    columns = from.columns;
    gap = from.gap;
    cell = from.cell;
    align = from.align;
}

void Arrangement::arrange() {
    std::vector<Node*> shown;
    for (int i = 0; i < node().childCount(); ++i)
        if (Node& child = node().child(i); child.isShown()) shown.push_back(&child);
    const auto sizeOf = [&](const Node& child) {
        const Vec2 size = child.size() * child.scale();
        return cell.x > 0 ? cell : Vec2{std::fabs(size.x), std::fabs(size.y)};
    };
    const Rect area = node().rect();
    const std::size_t perRow = columns > 0 ? std::size_t(columns) : std::max<std::size_t>(1, shown.size());
    float top = area.y + area.h;
    for (std::size_t first = 0; first < shown.size(); first += perRow) {
        const std::size_t last = std::min(shown.size(), first + perRow);
        Vec2 row{-gap.x, 0};
        for (std::size_t i = first; i < last; ++i) {
            const Vec2 size = sizeOf(*shown[i]);
            row = {row.x + size.x + gap.x, std::max(row.y, size.y)};
        }
        float x = area.x + (area.w - row.x) * align;
        const float middle = columns == 0 ? area.middle().y : top - row.y / 2;
        for (std::size_t i = first; i < last; ++i) {
            Node& child = *shown[i];
            const Vec2 size = sizeOf(child);
            // A mirrored child lies on the other side of its pivot.
            const Vec2 pivot{child.scale().x < 0 ? 1 - child.pivot().x : child.pivot().x, child.pivot().y};
            child.setLocal(Vec2{x, middle - size.y / 2} + size * pivot);
            x += size.x + gap.x;
        }
        top -= row.y + gap.y;
    }
}

// ---- lists

void ScrollView::read(const Attributes& attributes) {
    horizontal = attributes.yes("horizontal");
    vertical = attributes.yes("vertical", !horizontal);
}
void ScrollView::created() {
    node().clips = true;
    content_->setAnchors({0, 1}, {0, 1});
    content_->setPivot({0, 1});
    content_->setAnchored({0, 0});
}

Vec2 ScrollView::room() const {
    const Vec2 inside = content_->rect().size() * content_->scale(), view = node().rect().size();
    return {horizontal ? std::max(0.f, inside.x - view.x) : 0, vertical ? std::max(0.f, inside.y - view.y) : 0};
}
Vec2 ScrollView::position() const {
    const Vec2 far = room();
    return {far.x > 0 ? -offset_.x / far.x : 0, far.y > 0 ? 1 - offset_.y / far.y : 1};
}
void ScrollView::setPosition(Vec2 position) {
    const Vec2 far = room();
    moveContent({-position.x * far.x, (1 - position.y) * far.y});
}
void ScrollView::moveContent(Vec2 offset) {
    const Vec2 far = room();
    offset = {std::clamp(offset.x, -far.x, 0.f), std::clamp(offset.y, 0.f, far.y)};
    if (offset == offset_) return;
    offset_ = offset;
    content_->setAnchored(offset_);
    changed.raise(position());
}

void ScrollView::onBeginDrag(const Pointer& pointer) {
    const Vec2 way = pointer.position - pointer.pressed;
    const bool sideways = std::abs(way.x) > std::abs(way.y);
    outer_ = nullptr;
    if ((sideways && !horizontal) || (!sideways && !vertical))
        if (Node* around = node().parent()) outer_ = around->getInParents<ScrollView>();
    if (outer_) return outer_->onBeginDrag(pointer);
    held_ = true;
    moved_ = {};
}
void ScrollView::onDrag(const Pointer& pointer) {
    if (outer_) return outer_->onDrag(pointer);
    moved_ += pointer.moved;
    moveContent(offset_ + pointer.moved);
}
void ScrollView::onEndDrag(const Pointer& pointer) {
    if (outer_) return outer_->onEndDrag(pointer);
    held_ = false;
}
void ScrollView::frame() {
    if (held_) { // a finger that rests before it lets go leaves the list where it is
        speed_ = mix(speed_, std::exchange(moved_, {}) / std::max(world().clock.realFrame, 0.001f), 0.5f);
        return;
    }
    if (length(speed_) < Standstill) return;
    const float seconds = world().clock.frame;
    moveContent(offset_ + speed_ * seconds);
    speed_ = speed_ * std::pow(SpeedLeftAfterSecond, seconds);
}

} // namespace stage
