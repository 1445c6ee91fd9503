// Keeps the keyboard's focus in sight in a long vertical list.
#pragma once

#include "base/Stage.h"
#include "stage/widgets/Layout.h"

namespace abacoro {

struct UIExtensions {
    // The rectangle around one node, in the coordinates of another.
    static Rect TransformBoundsTo(const Node& source, const Node& target);
    // At once, and no further than the ends of the list. One that is too short to scroll stays as it is.
    static void ScrollToCeneter(ScrollView& scrollRect, const Node& target);
    // Every list around it moves just so far that it stands clear of the edges.
    static void ScrollIntoSight(const Node& target);
};

// Sits beside the button of an entry and scrolls its list when the entry gets the focus:
//     SelectScrollObject::attach(button, view, row, rows);
class SelectScrollObject : public Component {
public:
    // Rows count from 1. An entry that has one already keeps it.
    static SelectScrollObject& attach(Node& entry, ScrollView& view, int row, int rows);

    // Puts the entry in the middle of the view.
    void OnScrollToCurrentItem();
    // The focus always does so, instead of going as far down the list as the row is.
    bool isUseExtensionMethod = false;

    void onSelect() override;

protected:
    void frame() override;

private:
    Ref<ScrollView> itemScrollbar;
    int Row_ID = 1, TotalNoOFRow = 1;
};

} // namespace abacoro
