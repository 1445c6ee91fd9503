// A page of eight of the maker's videos, and the way to all of them.
#include "base/InputController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/grownups/Leaving.h"
#include "core/navigation/grownups/Popup.h"
#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {

constexpr float Blocks = 0.3f, LeavesAfter = 0.3f;

class Setting_YoutubeScreen : public Popup {
protected:
    void created() override {
        Popup::created();
        for (LeadsTo* button : node().allInChildren<LeadsTo>()) button->instead = [button] { press(*button); };
    }
    // Silent, and also while the input gate is closed.
    void onCloseButton() override {
        if (!StackManager::isOnTop(node())) return;
        InputController::DisableInputForDelay(Blocks);
        StackManager::Instance().OnBackButtonPressed(true);
    }

private:
    static void press(LeadsTo& button) {
        actsAfterTap(
            button.node(), Blocks, [&button] { leaveBy(button.link()); }, LeavesAfter);
    }
};

const ComponentType<Setting_YoutubeScreen> type{"Setting_YoutubeScreen"};

} // namespace
} // namespace abacoro::outreach
