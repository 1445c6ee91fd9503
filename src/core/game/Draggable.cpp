#include "core/game/Draggable.h"

#include "base/InputController.h"
#include "core/game/GamePlayCloseHandling.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Layout.h"
#include "stage/widgets/Machine.h"

namespace abacoro {

namespace {
const ComponentType<Draggable> pieceType{"Draggable"};
const ComponentType<DropZone> targetType{"DropZone"};

constexpr float FarthestMatch = 10 * WorldUnit; // from the copy's middle to the target's
constexpr int HeldOrder = 4, HeldStickerOrder = 8;
constexpr float MatchBlockSeconds = 0.5f;

void removeChild(Node& node, std::string_view name) {
    if (Node* child = node.find(name)) child->destroy();
}

// What counts of a node is its picture, if it has one of its own.
Rect touchedArea(const Node& node) {
    const Node* image = node.find("Image");
    return (image ? *image : node).canvasRect();
}

// Where no row puts a held piece in its place and no list cuts it off.
Node& openSpaceAround(Node& piece) {
    Node* space = piece.parent();
    for (Node* around = space; around->parent(); around = around->parent())
        if (around->clips || around->get<Arrangement>()) space = around->parent();
    return *space;
}

DropZone* targetAt(Vec2 finger) {
    const Node* under = world().nodeAt(finger);
    return under ? under->getInParents<DropZone>() : nullptr;
}
} // namespace

// ---- pieces

void Draggable::read(const Attributes& a) {
    dragStartValue = a.text("dragStartValue");
    place = a.text("place") == "Sticker" ? DragObjectPlace::Sticker : DragObjectPlace::Gameplay;
    isUsedForClick = a.yes("isUsedForClick");
    IsUsedDuplicate = a.yes("IsUsedDuplicate");
    IsNoNeedSortingOrder = a.yes("IsNoNeedSortingOrder");
    dragOffsetY = a.number("dragOffsetY", dragOffsetY);
}

void Draggable::copied(const Component& original) {
    *this = static_cast<const Draggable&>(original);
    SelectedObj = nullptr;
}

void Draggable::onDown(const Pointer& pointer) {
    if (GamePlayCloseHandling::isDragObject || !InputController::canInput() || SelectedObj) return;
    finger_ = pointer.finger;
    if (!isUsedForClick) pickUp(pointer.position);
    OnObjectTouchStartEndEvent.raise(reported(), true, false);
}

void Draggable::pickUp(Vec2 finger) {
    GamePlayCloseHandling::isDragObject = true;
    Node& held = node().copy(*node().parent());
    SelectedObj = held;
    held.setName(node().name() + "_1");
    removeChild(held, "Shadow");
    removeChild(held, "Drag_wrong");
    if (!IsUsedDuplicate) node().setOpacity(0);
    held.setOpacity(1);
    held.setScale(1);
    held.setParent(openSpaceAround(node()));
    held.catchesTouches = false; // the target under it gets the drop
    if (!IsNoNeedSortingOrder) {
        held.ownOrder = true;
        held.order = place == DragObjectPlace::Sticker ? HeldStickerOrder : HeldOrder;
    }
    if (const Node* image = held.find("Image")) trigger(*image, "Select");
    follow(finger);
}

void Draggable::follow(Vec2 finger) { SelectedObj->setPosition(finger + Vec2{0, dragOffsetY * WorldUnit}); }

void Draggable::onDrag(const Pointer& pointer) {
    if (SelectedObj && pointer.finger == finger_) follow(pointer.position);
}

void Draggable::showAgain() {
    node().setOpacity(1);
    node().setScale(1);
    GamePlayCloseHandling::isDragObject = false;
}

void Draggable::onUp(const Pointer& pointer) {
    if (!SelectedObj || pointer.finger != finger_) return;
    follow(pointer.position);
    showAgain();
    DropZone* nearest = nearestTarget();
    if (nearest && nearest->dragDropValue == dragStartValue) {
        const Ref<Node> held = SelectedObj;
        nearest->PostObjectMatched(IsUsedDuplicate ? held->need<Draggable>() : *this);
        if (!IsUsedDuplicate && held) held->destroy();
        SelectedObj = nullptr;
        return;
    }
    const DropZone* under = targetAt(pointer.position);
    const std::string value = under ? under->dragDropValue : std::string();
    if (value != dragStartValue) OnObjectTouchStartEndEvent.raise(reported(), false, !value.empty());
    if (SelectedObj) SelectedObj->destroy();
}

DropZone* Draggable::nearestTarget() const {
    const Rect held = touchedArea(*SelectedObj);
    const Vec2 middle = SelectedObj->position();
    DropZone* nearest = nullptr;
    float least = FarthestMatch;
    for (DropZone* target : world().canvas().allInChildren<DropZone>()) {
        const float away = distance(target->node().position(), middle);
        if (!target->isActive() || away >= least || !target->area().overlaps(held)) continue;
        nearest = target;
        least = away;
    }
    return nearest;
}

// A piece that goes while it is held leaves nothing behind.
void Draggable::deactivated() {
    if (!SelectedObj) return;
    showAgain();
    SelectedObj->destroy();
}

// ---- targets

void DropZone::read(const Attributes& a) { dragDropValue = a.text("dragDropValue"); }

Rect DropZone::area() const { return touchedArea(node()); }

void DropZone::PostObjectMatched(Draggable& piece) {
    isMatched = true;
    if (piece.SelectedObj) piece.node().setPosition(piece.SelectedObj->position());
    removeChild(piece.node(), "Drag_wrong");
    if (!OnResultSuccessfully.isHeard()) return;
    InputController::DisableInputForDelay(MatchBlockSeconds);
    OnResultSuccessfully.raise(piece.node(), node(), false);
}

} // namespace abacoro
