// Drag and drop for everything that a child picks up and puts somewhere: tiles, coins, stickers.
//
// A copy of the piece follows the finger while the piece itself is hidden. Let go over a target of the same value, the
// piece stays there; else it is back at home. What that means (score, sound, the next question) is up to the listeners.
#pragma once

#include <string>

#include "base/Stage.h"
#include "stage/scene/Event.h"

namespace abacoro {

// Where a piece lives. It decides above what the held copy is painted.
enum class DragObjectPlace { Gameplay, Sticker };

class Draggable : public Component {
public:
    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;

    // The piece (or its copy, with IsUsedDuplicate), whether it was picked up, and if not, whether it was let go over a
    // target that does not take it.
    static inline Event<Node&, bool, bool> OnObjectTouchStartEndEvent;

    std::string dragStartValue;
    DragObjectPlace place = DragObjectPlace::Gameplay;
    bool isUsedForClick = false;       // only tells that it was touched
    bool IsUsedDuplicate = false;      // an endless supply: the piece stays, the matched copy lies at the target
    bool IsNoNeedSortingOrder = false; // the held copy is painted where the piece is
    float dragOffsetY = 0.2f;          // how far above the finger it is held, in world units

    Ref<Node> SelectedObj; // the copy that follows the finger

    void onDown(const Pointer& pointer) override;
    void onDrag(const Pointer& pointer) override;
    void onUp(const Pointer& pointer) override;

protected:
    void deactivated() override;

private:
    void pickUp(Vec2 finger);
    void follow(Vec2 finger);
    void showAgain();
    class DropZone* nearestTarget() const;
    Node& reported() { return IsUsedDuplicate && SelectedObj ? *SelectedObj : node(); }

    int finger_ = 0; // that holds it; others may rest on its empty place
};

// Takes the pieces whose value is its own.
class DropZone : public Component {
public:
    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const DropZone&>(original); }

    // The piece, this target, and always false. Input rests for half a second before it comes.
    static inline Event<Node&, Node&, bool> OnResultSuccessfully;

    std::string dragDropValue;
    bool isMatched = false;

    void PostObjectMatched(Draggable& piece);
    Rect area() const; // on the canvas
};

} // namespace abacoro
