// Where the arrow keys lead in the album. It fills the screen's focus list anew: first the tabs, then what the open
// category has. No key leads to a button that is hidden.
#pragma once

#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "stage/widgets/Layout.h"

namespace abacoro::rewards {

class AlbumKeys {
public:
    explicit AlbumKeys(ExplicitKeyboardNavigation& list);

    // The close button and the tabs are a ring. The last tab is that of the certificates.
    void addTabs(Node& close, const Node& tabs, Node& selected);
    // Below the tabs of toys, stickers and stamps.
    void addArrows(Node& previous, Node& next);
    // Left and right go through the buttons of all cards, up and down to the like button of the neighbour.
    void addCertificates(ScrollView& list);

private:
    struct Ways {
        Node *up, *down, *left, *right; // null: the focus stays
    };
    void add(Node& button, Ways ways);

    ExplicitKeyboardNavigation& list_;
    std::vector<Node*> tabs_;
    Node* selected_ = nullptr;
};

} // namespace abacoro::rewards
