// Drag and drop onto targets, as the stickers have it. Games have a PieceGame.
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

    // The piece, and whether it was picked up or has gone home.
    static inline Event<Node&, bool> OnObjectTouchStartEndEvent;

    std::string dragStartValue;
    DragObjectPlace place = DragObjectPlace::Gameplay;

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

    int finger_ = 0; // that holds it; others may rest on its empty place
};

// Takes the pieces whose value is its own.
class DropZone : public Component {
public:
    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;

    // The piece that one of them has taken. Input rests for half a second before it comes.
    static inline Event<Node&> OnResultSuccessfully;

    std::string dragDropValue;
    bool isMatched = false;

    void PostObjectMatched(Draggable& piece);
    Rect area() const; // on the canvas
};

} // namespace abacoro
