// The worksheets tab of the grown-ups' panel: exercises on one page, colouring pages on the other. It runs on behind
// the other tabs, so a download that ends there still shows its sheet.
#include "core/navigation/Notices.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpPanel.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "rewards/worksheets/WorksheetList.h"
#include "stage/scene/Template.h"

namespace abacoro::rewards {
namespace {

constexpr const char* Pages[]{"WorkSheet", "ColoringPage"}; // each has a button of its name
constexpr TapStyle PageTap{.blocks = 0.5f, .click = grownUpClick}, MoreTap{.blocks = 2, .after = 0.5f, .bounces = true};

class Setting_Worksheet : public WorksheetList {
protected:
    void created() override {
        for (const char* page : Pages) onTap(top_->need<Button>(page), PageTap, [this, page] { show(page); });
        onTap(*more_, MoreTap, [] {
            if (isOnlineElseTell()) openPage();
        });
        more_->node().setActive(!pageUrl().empty());
        show(Pages[0]);
    }

    void click() override { GrownUpPanel::click(); }
    void failed() override {
        if (StackManager::Instance().GetPeekScreenName() == "Setting_ScreenNew" &&
            GrownUpPanel::currentActiveScreen == PanelScreen::Worksheets)
            tellOffline();
    }

private:
    void show(std::string_view chosen) {
        for (const char* page : Pages) {
            pages_->need(page).setActive(page == chosen);
            top_->need(page).need("Enable").setActive(page == chosen);
            top_->need(page).need("Disable").setActive(page != chosen);
        }
    }

    Child<Node> top_{this, "Top_Panel/Pages"}, pages_{this, "Room/Pages"};
    Child<Button> more_{this, "Top_Panel/btn_More"};
};

const ComponentType<Setting_Worksheet> type{"Setting_Worksheet"};
const Registered<PanelTab> tab{{PanelScreen::Worksheets, "Templates/Worksheets/Tab"}};

} // namespace
} // namespace abacoro::rewards
