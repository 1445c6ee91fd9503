// What a press on an icon does on the two pages of other apps. It stands on the node of their SpotAds_Screen.
#include "core/navigation/GrownUpTaps.h"
#include "outreach/shop/SpotAds_Screen.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {

constexpr float Blocks = 0.5f;

class AppIcons : public Component {
protected:
    void created() override { page_->OnIconPressed.subscribe(*this, &AppIcons::onGameIconButtonClick); }
    // The tab that leads to the children's apps has a badge until they have been seen, by whichever way.
    void activated() override {
        if (!page_->isParentSection) Storage::set("MoreAppKidsClicked", 1);
    }

private:
    void onGameIconButtonClick(Node& icon) {
        if (bouncesAtTap(icon, Blocks)) page_->onGameClick(icon);
    }

    Child<SpotAds_Screen> page_{this, ""};
};

const ComponentType<AppIcons> type{"AppIcons"};

} // namespace
} // namespace abacoro::outreach
