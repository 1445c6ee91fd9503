// The hand that shows a child what to do. There is one for each owner: a new gesture ends the one before. It never
// catches a touch, it finds its things again wherever they move, and near an edge it comes from where there is room.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Node.h"

namespace abacoro {

class HelpingHand {
public:
    explicit HelpingHand(Component& owner) : owner_(owner) {}

    // Taps the thing again and again, `offset` from its middle, until it is hidden. In a column of things it covers
    // none of the others if it is turned to come from a side, and on a pad of keys from the corner.
    static constexpr Vec2 BelowDigit{0, -40}; // the number stays to be seen
    static constexpr float FromTheLeft = -90, FromTheRight = 90, FromTheCorner = 45;
    void tap(Node& thing, Vec2 offset = {}, float turn = 0);
    // The same for so many seconds.
    Routine pointAt(Ref<Node> thing, float time = 2, Vec2 offset = {});
    // Takes a likeness of the piece to the target, again and again, until it is hidden. It holds it by the edge, so
    // that one sees what it is.
    static constexpr float WayTakes = 1.1f;
    void lead(Node& piece, Node& target, float wayTakes = WayTakes);
    // The piece whose likeness is seen at this point of the canvas, or null: a child reaches for what moves.
    Node* ledAt(Vec2 point) const;

    void hide();
    bool isShown() const { return bool(hand_); }
    bool isLeading() const { return bool(likeness_); }

private:
    bool appear();
    Routine stayOn(Ref<Node> thing, Vec2 offset, float turn);
    Routine carry(Ref<Node> piece, Ref<Node> target, float wayTakes);

    Component& owner_;
    Ref<Node> hand_, led_, likeness_;
};

} // namespace abacoro
