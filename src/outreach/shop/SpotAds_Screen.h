// A page of the maker's other apps, those for children or those for parents: a row of icons, the banner of the chosen
// one, and a button that starts it or leads to its store page.
#pragma once

#include <string>

#include "base/Stage.h"
#include "stage/widgets/Controls.h"

namespace abacoro::outreach {

// <SpotAds_Screen parents="yes"/>. It fills its row from the table of SpotAdsController; an icon is called as its app.
class SpotAds_Screen : public Component {
public:
    void read(const Attributes& attributes) override;

    // For the handler on the same node, which gives the feedback and then calls `onGameClick`.
    Event<Node&> OnIconPressed;
    void onGameClick(Node& icon);
    void SetBannerImages();

    bool isParentSection = false;
    Ref<Node> CurrentActiveGame;

protected:
    void created() override;
    void activated() override;
    void frame() override;
    void deactivated() override;

private:
    void addApp(const std::string& name);
    void mark(Node& icon, bool isChosen);
    void animateIn(float bannerFrom);
    void onDownloadOrPlayButtonClick();

    Child<Node> card_{this, "Room"}, shelf_{this, "Apps"};
    Child<Node> scroll_{this, "Apps/Scroll"}, BigBaneerPanel{this, "Room/BigBaneerPanel"};
    Child<Node> bannerArea_{this, "Room/BigBaneerPanel/imgAds"};
    Child<Node> row_{this, "Apps/Scroll/Content"};
    Child<Node> selectedImage{this, "selectedImage"};
    Child<Button> btnDownload{this, "Room/btnDownload"};
};

} // namespace abacoro::outreach
