// The belt on the counter, with its scanner and the bag at its end. It runs while something lies on it. An item's way
// is one routine after the other, so none can miss the scanner.
#pragma once

#include "core/game/Speech.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Picture.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro::racefishshop::shopping {

// In an arc to this anchored place; the arc's top lies half of `height` above the straight way.
Tween MoveAlongParabola(Node& thing, Vec2 end, float height, float seconds);

class Conveyor : public Component {
public:
    bool isUnder(const Node& item) const { return dropZone_->canvasRect().contains(item.position()); }
    Node& beginning() const { return *start_; }

    Routine carryToScanner(Ref<Node> item);
    void scan(Node& item, int price);
    // It ends when the item jumps off.
    Routine carryToBag(Ref<Node> item);
    // The bag jumps there and settles. 1.7 s.
    Routine handOverBag(Ref<Node> place);

    void animate(float seconds) override;

private:
    float speed() const;
    Tween rideTo(Node& item, const Node& place) const;
    void pack(Node& item);

    bool runs_ = false;
    float tileWidth_ = 0; // of the belt's picture
    Speech speech_{*this};
    Child<SoundSource> sound_{this, ""};
    Child<Picture> belt_{this, "Belt"};
    Child<Node> dropZone_{this, "ObjectDropZone"}, start_{this, "BeltStart"}, end_{this, "BeltEnd"},
        riders_{this, "Riders"}, light_{this, "ScannerLight"}, bag_{this, "Bag"}, inBag_{this, "Bag/Inside"};
};

} // namespace abacoro::racefishshop::shopping
