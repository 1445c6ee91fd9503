// The maker's other apps, videos, shirts, books and toys. The home screen opens it for anybody, so every button in it
// only notes what was chosen and asks the gate.
#include "base/InputController.h"
#include "base/Singleton.h"
#include "content/locale/CurrentLanguage.h"
#include "content/locale/English.h"
#include "content/locale/LocalizationExtention.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/grownups/Leaving.h"
#include "core/navigation/grownups/TabRow.h"
#include "data/Keys.h"
#include "data/ShopController.h"
#include "outreach/shop/SpotAdsController.h"
#include "stage/device/Device.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::outreach {
namespace {

struct Way {
    Target target;
    float blocks, delay;
};
constexpr Way ToApp{Target::PlayStore, 1, 0.4f};
// The buttons of a part of the popup. Of two rows that hold a button, the later one counts.
constexpr std::pair<const char*, Way> Ways[] = {
    {"YoutubeContent", {Target::HomeYoutubeVideo, 1.5f, 0.3f}}, {"YoutubeContent/Foot", {Target::HomeYoutube, 1, 0}},
    {"ShopContent/Shirts", {Target::ShopStore, 2, 0.4f}},       {"ShopContent/Books", {Target::ShopStoreBook, 2, 0.4f}},
    {"WoodenToyContent", {Target::WoodenToyStore, 1.5f, 0.5f}},
};
constexpr float VideoBlocks = 1.5f, VideoOpensAfter = 0.3f, RisesFrom = -90, Rises = 0.4f;

bool IsToyModuleEnable() { return ShopController::IsValidCountryForShop && (isEnglish() || currentLanguage() == "ES"); }

class ShopPopUp : public Singleton<ShopPopUp> {
public:
    // After the gate.
    void OpenApplication() { SpotAdsController::Instance().OpenApplicationInDevice(SelectedGame); }
    void OpenYoutube() {
        InputController::DisableInputForDelay(VideoBlocks);
        start(YoutubeVideoLink(chosenLink()));
    }
    void openToy() { GameUIController::Instance().OpenURL_Common(chosenLink()); }

protected:
    void created() override {
        Singleton::created();
        for (const auto& app : SpotAdsController::Instance().lstSpotAdsDisplay)
            if (!_kidsAppsPages->find(app.ApplicationName)) addApp(app.ApplicationName);
        for (const auto& [part, way] : Ways)
            for (LeadsTo* button : pages_->need(part).allInChildren<LeadsTo>())
                button->instead = [this, button, way = way] {
                    askGate(button->node(), way,
                            [link = button->link()] { GameUIController::Instance().ShopUrlToRedirect = link; });
                };
        close_->clicked.subscribe(*this, &ShopPopUp::OnBtnCloseClick);
        offerTabs();
        frame_->setAnchored({0, RisesFrom});
        moveYTo(*frame_, 0, Rises).ease(Ease::OutCubic);
        frame_->setOpacity(0);
        fadeTo(*frame_, 1, Rises / 2);
    }

private:
    static const std::string& chosenLink() { return GameUIController::Instance().ShopUrlToRedirect; }

    void offerTabs() {
        if (Device::isOn("car") || _kidsAppsPages->childCount() == 0) tabs_->tab("Btn_Apps").setActive(false);
        if (!ShopController::IsValidCountryForShop) tabs_->tab("Btn_Books").setActive(false);
        Node& toys = tabs_->tab("Btn_WoodenToys");
        toys.setActive(IsToyModuleEnable() && LeadsTo::isWorthShowing(pages_->need("WoodenToyContent")));
        if (toys.isSwitchedOn() && Storage::getInt(keys::ShopBeginsWithToys) == 1) tabs_->choose(toys);
        for (const char* shelf : {"ShopContent/Shirts", "ShopContent/Books"})
            pages_->need(shelf).setActive(LeadsTo::isWorthShowing(pages_->need(shelf)));
    }

    void addApp(const std::string& app) {
        Node& tile = *spawn("Templates/Shop/AppTile", *_kidsAppsPages);
        showApp(tile, app);
        LocalizationExtention::setTextWithID(tile.need<Text>("About"), aboutApp(app));
        tile.need<Button>().clicked.subscribe(
            *this, [this, &tile] { askGate(tile, ToApp, [this, &tile] { SelectedGame = tile.name(); }); });
    }

    void askGate(Node& button, Way way, std::function<void()> noteChoice) {
        const auto ask = [way, noteChoice = std::move(noteChoice)] {
            noteChoice();
            askGrownUp(way.target);
        };
        actsAfterTap(button, way.blocks, ask, way.delay);
    }

    Routine YoutubeVideoLink(std::string link) {
        co_await seconds(VideoOpensAfter);
        ShopController::OpenExternalURL(link);
    }

    void OnBtnCloseClick() {
        tabs_->press(close_->node(), [this] { closeIfOnTop(node()); });
    }

    Child<Node> frame_{this, "Frame"}, pages_{this, "Frame/Pages"};
    Child<Node> _kidsAppsPages{this, "Frame/Pages/AppsContent/Room/Content"};
    Child<TabRow> tabs_{this, "Frame/Tabs"};
    Child<Button> close_{this, "Frame/btnClose"};
    std::string SelectedGame;
};

const ComponentType<ShopPopUp> type{"ShopPopUp"};

GateTarget behindGate(Target target, void (ShopPopUp::*open)()) {
    return {target, [open] {
                closeGate();
                if (StackManager::Instance().isOnStack("ShopPopUp")) (ShopPopUp::Instance().*open)();
            }};
}
const Registered<GateTarget> app{behindGate(Target::PlayStore, &ShopPopUp::OpenApplication)},
    video{behindGate(Target::HomeYoutubeVideo, &ShopPopUp::OpenYoutube)},
    toy{behindGate(Target::WoodenToyStore, &ShopPopUp::openToy)};

} // namespace
} // namespace abacoro::outreach
