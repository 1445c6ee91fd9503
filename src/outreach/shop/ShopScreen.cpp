// The shop's page of the grown-ups' panel, and the popups that lead from the panel to the shops on the web.
#include "base/InputController.h"
#include "content/locale/ArabicLanguageController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpPanel.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/grownups/Leaving.h"
#include "core/navigation/grownups/Popup.h"
#include "data/Addresses.h"
#include "data/GameDataManager.h"
#include "data/ShopController.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Layout.h"
#include "stage/widgets/Picture.h"

namespace abacoro::outreach {
namespace {

const std::string Support = "WayToSupportShare", Confirmation = "ShopItemBuyConformationPopup";
constexpr int SupportEvery = 3; // openings of the page, from the first
constexpr float SupportAfter = 1, HintBlocks = 3, HintRests = 1.5f, HintGlides = 2, BannerPace = 0.5f;

// Offers the online shop and the print shop.
class ShopConformPopup : public Popup {
public:
    std::string UrlOpen;

    void showItem(const std::string& picture) { node().need<Picture>("WindowContent/Shelf/Middle").setImage(picture); }

protected:
    void created() override {
        Popup::created();
        UrlOpen = ShopController::getUrlByID(0);
        if (UrlOpen.empty()) UrlOpen = ShopController::ShopURL();
        online_->clicked.subscribe(*this, [this] { onLinkButtonClick(UrlOpen); });
        prints_->clicked.subscribe(*this, [this] { onLinkButtonClick(address("shopPrints")); });
        online_->node().setActive(!UrlOpen.empty());
        prints_->node().setActive(!address("shopPrints").empty());
    }
    virtual float linkBlocks() const { return PressBlocks; }

private:
    void onLinkButtonClick(const std::string& link) {
        if (takesPress(linkBlocks())) closeAfter(PressClosesAfter, [link] { leaveBy(link); });
    }

    Child<Button> online_{this, "WindowContent/Buttons/Btn_ShopOnAmazon"};
    Child<Button> prints_{this, "WindowContent/Buttons/Btn_PrintShop"};
};

// The same offer, made unasked.
class ShopScreenAdBanner : public ShopConformPopup {
protected:
    float linkBlocks() const override { return BannerPace; }
    void onCloseButton() override {
        if (takesPress(BannerPace)) closeAfter(BannerPace);
    }
};

class ShopScreen : public Component {
protected:
    void created() override {
        for (int item = 0; item < ShopController::Items; ++item) {
            Node& button = _Scroll->node().need("Content/Item_" + std::to_string(item + 1));
            button.need<LeadsTo>().instead = [&button, item] { onShopButtonClick(button, item); };
        }
    }
    void started() override {
        const bool asksForSupport = ShopController::ShopCount() % SupportEvery == 1;
        start(welcome(asksForSupport && GameDataManager::Instance().IsNativeShareEnable()));
    }

private:
    Routine welcome(bool asksForSupport) {
        if (Storage::getInt("IsFirstTimeScroll") == 0) {
            Storage::set("IsFirstTimeScroll", 1);
            if (InputController::canInput()) co_await showThatItScrolls();
        }
        if (!asksForSupport) co_return;
        co_await seconds(SupportAfter);
        if (StackManager::isOnTop(node())) StackManager::Instance().SpawnUIScreen(Support);
    }

    Routine showThatItScrolls() {
        InputController::DisableInputForDelay(HintBlocks);
        const float end = ArabicLanguageController::IsArabicLanguage ? 0 : 1;
        const auto scrollTo = [this](float x) { _Scroll->setPosition({x, 1}); };
        co_await endOfFrame(); // the row has its length only now
        scrollTo(end);
        co_await valueTo(node(), end, 1 - end, HintGlides, scrollTo).delay(HintRests);
    }

    static void onShopButtonClick(const Node& button, int item) {
        if (!takesTap(button)) return;
        if (Node* opened = StackManager::Instance().SpawnUIScreen(Confirmation)) {
            ShopConformPopup& popup = opened->need<ShopConformPopup>();
            popup.UrlOpen = ShopController::getUrlByID(item);
            popup.showItem(button.need<Picture>("Picture").image());
        }
    }

    Child<ScrollView> _Scroll{this, "Window/Scroll"};
};

const ComponentType<ShopScreen> type{"ShopScreen"};
const ComponentType<ShopConformPopup> confirmationType{"ShopConformPopup"};
const ComponentType<ShopScreenAdBanner> bannerType{"ShopScreenAdBanner"};
const Registered<BarTab> tab{
    {BarScreen::Shop, "Templates/Shop/Page", [] { return !ShopController::getUrlByID(0).empty(); }}};

} // namespace
} // namespace abacoro::outreach
