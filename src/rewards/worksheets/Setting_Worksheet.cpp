// The worksheets tab of the grown-ups' panel: exercises on one page, colouring pages on the other. It runs on behind
// the other tabs, so a download that ends there still shows its sheet.
#include "base/InputController.h"
#include "core/navigation/Notices.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpPanel.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "rewards/worksheets/WorksheetList.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {
namespace {

constexpr const char* Pages[]{"WorkSheet", "ColoringPage"}; // each has a button of its name
constexpr float PageBlocks = 0.5f, MoreBlocks = 2, MoreAfter = 0.5f;

class Setting_Worksheet : public WorksheetList {
protected:
    void created() override {
        for (const char* page : Pages)
            top_->need<Button>(page).clicked.subscribe(*this, [this, page] { onTopPanelButtonClick(page); });
        more_->clicked.subscribe(*this, &Setting_Worksheet::onPintrestButtonClick);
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
    void onTopPanelButtonClick(std::string_view page) {
        if (!InputController::canInput()) return;
        InputController::DisableInputForDelay(PageBlocks);
        click();
        show(page);
    }

    void show(std::string_view chosen) {
        for (const char* page : Pages) {
            pages_->need(page).setActive(page == chosen);
            top_->need(page).need("Enable").setActive(page == chosen);
            top_->need(page).need("Disable").setActive(page != chosen);
        }
    }

    void onPintrestButtonClick() {
        if (!bouncesAtTap(more_->node(), MoreBlocks, usualClick)) return;
        call("RedirectToPintrestSite", MoreAfter, [] {
            if (isOnlineElseTell()) openPage();
        });
    }

    Child<Node> top_{this, "Top_Panel/Pages"}, pages_{this, "Room/Pages"};
    Child<Button> more_{this, "Top_Panel/btn_More"};
};

const ComponentType<Setting_Worksheet> type{"Setting_Worksheet"};
const Registered<PanelTab> tab{{PanelScreen::Worksheets, "Templates/Worksheets/Tab"}};

} // namespace
} // namespace abacoro::rewards
