// The album: toys, stickers, stamps and certificates of the child who plays now, one category at a time. It sits on
// the child "StickerScreen" of the screen of that name, and only shows: it stores nothing but which badges were seen.
#pragma once

#include <string>

#include "core/game/Speech.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "rewards/certificates/certificateScreen.h"

namespace abacoro::rewards {

class StickerScreen : public Component {
public:
    // "Toy", "Sticker", "Stamp" or "Certificates". Whoever opens the album may set the first one right after.
    std::string DefaultButtonOpen = "Toy";

protected:
    void created() override;
    void activated() override;
    void started() override;

private:
    Node& tabOf(const std::string& category) const { return BtnContainer->need("btn-" + category); }
    Node& bookOf(const std::string& category) const { return ScreenContainer->need(category); }
    ExplicitKeyboardNavigation& keys() const { return node().parent()->need<ExplicitKeyboardNavigation>(); }

    void showOrHideStickerCategory(const std::string& btnName);
    void setSelected(const std::string& category, bool isSelected);
    void showBadges();
    void RefreshSelectableList();
    void focusTab();

    Child<Node> BtnContainer{this, "BtnContainer"};
    Child<Node> ScreenContainer{this, "ScreenContainer"};
    Child<Button> btnClose{this, "btnClose"};
    Child<certificateScreen> certificates_{this, "ScreenContainer/Certificates/Screen-Certificates"};
    Speech speech_{*this};
    std::string selectedButton;
};

} // namespace abacoro::rewards
