// One category of the album: all its things on a strip of pages behind a window, with dots and arrows.
//     <AlbumPages rows="3 2 3" leaves="2" pitch="124 140" lean="yes"/>
// A page is `leaves` side by side, and each has rows of so many things, `pitch` apart.
#pragma once

#include "base/Stage.h"
#include "rewards/Treasures.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {

class AlbumPages : public Component {
public:
    // What the child owns gets its colours and comes first, the newest in front. The rest stays pale.
    void fill(const Treasure& kind);
    void showFirstPage();
    // 1 is the next page, -1 the one before. Beyond the ends there is none.
    void OnSwipe(int SwipeDirection);

    Child<Button> previous{this, "Pager/btnPrevious"};
    Child<Button> next{this, "Pager/btnNext"};

    void read(const Attributes& attributes) override;
    void onBeginDrag(const Pointer&) override { hasTurned_ = false; }
    void onDrag(const Pointer& pointer) override;

protected:
    void created() override;

private:
    void layOut();
    void showPageNumber();

    Child<Node> window_{this, "Window"};
    Child<Node> dots_{this, "Pager/Dots"};
    Ref<Node> strip_;
    std::vector<Vec2> places_; // on one page
    bool leans_ = false;
    int page_ = 0, pages_ = 1;
    bool hasTurned_ = false; // a finger turns one page, however long it stays
};

} // namespace abacoro::rewards
