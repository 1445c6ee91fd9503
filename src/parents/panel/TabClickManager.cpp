// The bar that lets the settings share their room with the shop and the maker's other apps. A tab that has not been
// visited carries a badge. With nothing but the settings to choose from, the bar is not shown.
#include <algorithm>
#include <array>

#include "content/locale/ArabicLanguageController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "core/navigation/grownups/GrownUpPanel.h"
#include "core/sharing/NativeReview_Manager.h"
#include "data/Keys.h"
#include "data/ShopController.h"
#include "parents/panel/Prompts.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"

namespace abacoro::parents {
namespace {

constexpr float BarHeight = 66, BadgeFadesTo = 0.2f, BadgeFades = 0.5f;
constexpr float PromptsAfter = 1, StarsAfter = 0.7f, BannerAfter = 1.5f;
constexpr int ShopBadgeRests = 3; // launches

struct TabSelection {
    std::optional<BarScreen> screen; // none: the settings, whose page the panel brings
    const char *btnTab, *tabContent, *visitedKey;
};
constexpr std::array<TabSelection, 4> Tabs{{
    {{}, "Btn-Setting", "Page", nullptr},
    {BarScreen::Shop, "Btn-ShopScreen", "ShopPage", "ShopScreenClicked"},
    {BarScreen::KidsGames, "Btn-KidsGames", "KidsPage", keys::KidsAppsSeen},
    {BarScreen::ParentGames, "Btn-ParentGames", "ParentPage", keys::ParentAppsSeen},
}};
constexpr const TabSelection &Settings = Tabs[0], &Shop = Tabs[1], &Kids = Tabs[2];

const BarTab* offered(const TabSelection& tab) {
    if (!tab.screen || (&tab == &Shop && !ShopController::isOffered())) return nullptr;
    return BarTab::offered(*tab.screen);
}

const TabSelection& askedFor(Target target) {
    const bool isShop = target == Target::ShopScreen || target == Target::WhyItsFree;
    const TabSelection& wanted = isShop ? Shop : target == Target::MoreApps ? Kids : Settings;
    return offered(wanted) ? wanted : Settings;
}

class TabClickManager : public Component {
protected:
    void created() override {
        for (const TabSelection& tab : Tabs) {
            button(tab).setActive(&tab == &Settings || offered(tab));
            button(tab).need<Button>().clicked.subscribe(*this, [this, &tab] {
                AudioManager::Instance().PlayButtonClickSound();
                OnTabBtnClick(tab);
            });
            badge(tab).setActive(tab.visitedKey && Storage::getInt(tab.visitedKey) == 0);
        }
        const bool hasChoice = std::ranges::any_of(Tabs, offered);
        bar_->node().setActive(hasChoice);
        if (!hasChoice) return;
        for (const TabSelection& tab : Tabs) {
            content(tab).setSize({0, -BarHeight});
            content(tab).setAnchored({0, -BarHeight / 2});
        }
    }
    void activated() override { CheckForShopbadge(); }
    void started() override {
        if (!HomeCues::hasParentsBadge()) badge(Shop).setActive(false);
        OnTabBtnClick(askedFor(std::exchange(ConstantData::_ScreenToOpen, Target::OtherScreen)));
        start(DisplayOtherPopupOnScreen());
    }
    void frame() override { bar_->reversed = ArabicLanguageController::IsArabicLanguage; }

private:
    Node& button(const TabSelection& tab) const { return bar_->node().need(tab.btnTab); }
    Node& badge(const TabSelection& tab) const { return button(tab).need("Badge"); }
    Node& content(const TabSelection& tab) const { return node().need(tab.tabContent); }

    void OnTabBtnClick(const TabSelection& chosen) {
        selected_ = &chosen;
        if (chosen.visitedKey && Storage::getInt(chosen.visitedKey) == 0) visit(chosen);
        for (const TabSelection& tab : Tabs) {
            button(tab).need("Selectbtn").setActive(&tab == &chosen);
            content(tab).setActive(&tab == &chosen);
        }
        if (const BarTab* tab = offered(chosen); tab && content(chosen).childCount() == 0)
            spawn(tab->page, content(chosen));
    }

    void visit(const TabSelection& tab) {
        Storage::set(tab.visitedKey, 1);
        if (&tab == &Shop)
            Storage::set("EnableShopBadgeCount", ShopController::CurrentAppLaunchForShop + ShopBadgeRests);
        fadeTo(badge(tab), BadgeFadesTo, BadgeFades).thenHide();
    }

    void CheckForShopbadge() {
        const bool isItsLaunch = ShopController::CurrentAppLaunchForShop == Storage::getInt("EnableShopBadgeCount");
        if (!isItsLaunch && Storage::getInt(Shop.visitedKey) != 0) return;
        Storage::set(Shop.visitedKey, 0);
        Storage::set("EnableShopBadgeCount", 0);
        badge(Shop).setOpacity(1);
        badge(Shop).setActive(true);
    }

    // Only over the settings, and never over something that the grown-up has opened from them.
    bool mayOpen(const std::string& screen) const {
        return selected_ == &Settings && StackManager::isOnTop(node()) && !screen.empty();
    }

    Routine DisplayOtherPopupOnScreen() {
        co_await seconds(PromptsAfter);
        if (selected_ != &Settings) co_return;
        NativeReview_Manager::Instance().DisplayReviewConditions(0);
        if (areStarsPending() && NativeReview_Manager::isOffered()) {
            co_await seconds(StarsAfter);
            if (!mayOpen(StarScreen)) co_return;
            endPendingStars();
            StackManager::Instance().SpawnUIScreen(StarScreen);
        } else if (ShopController::isOffered()) {
            co_await seconds(BannerAfter);
            const std::string banner = shopBannerDue();
            if (!mayOpen(banner)) co_return;
            countShopBanner();
            StackManager::Instance().SpawnUIScreen(banner);
        }
    }

    Child<Arrangement> bar_{this, "Bar"};
    const TabSelection* selected_ = &Settings;
};

const ComponentType<TabClickManager> type{"TabClickManager"};

} // namespace
} // namespace abacoro::parents
