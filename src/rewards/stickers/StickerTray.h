// The row of stickers to choose from, with a button on each side that moves it on by nearly its width.
#pragma once

#include <vector>

#include "base/Stage.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {

class StickerTray : public Component {
public:
    // Each sticker is a Draggable whose value is its number.
    void fill(const std::vector<int>& numbers);
    Node& firstInSight() const; // its picture

    void rise();
    // The stickers pass by until the first one is to be seen. A child who pages meanwhile cuts that short.
    Routine rollToStart();
    void sink(); // for good

    Event<> paged;

protected:
    void started() override;

private:
    void page(Button& button, float direction);
    float leftmost() const; // where the row stands when its end is to be seen
    void setButtonVisibility();

    Child<Node> BottomBoard{this, "Bottom-Board"};
    Child<Node> stickerParent{this, "Bottom-Board/Viewport/stickerParent"};
    Child<Node> cloneObjBottom{this, "Bottom-Board/cloneObjBottom"};
    Child<Button> btnPrevious{this, "Bottom-Board/btnPrevious"};
    Child<Button> btnNext{this, "Bottom-Board/btnNext"};
};

} // namespace abacoro::rewards
