// All worksheets on one sheet. Only the grown-up gate opens it, so nothing in it asks again.
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "rewards/worksheets/WorksheetList.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {
namespace {

constexpr TapStyle Tap{.blocks = 0.2f, .after = 0.1f};

class worksheetScreen : public WorksheetList {
protected:
    void created() override {
        closeAtTap(*close_, Tap);
        onTap(*more_, Tap, [] { StackManager::Instance().SpawnUIScreen(LeaveScreen); });
        more_->node().setActive(!pageUrl().empty());
    }
    void activated() override {
        WorksheetList::activated();
        // While it flies away it opens nothing any more.
        StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string&) {
            if (StackManager::Instance().isOnStack(node().name())) return;
            node().interactive = false;
            setOn(false);
        });
    }
    void click() override { usualClick(); }

private:
    Child<Button> close_{this, "WindowContent/btn_Close"}, more_{this, "WindowContent/btn_More"};
};

const ComponentType<worksheetScreen> type{"worksheetScreen"};

const Registered<GateTarget> target{{Target::worksheet, [] {
                                         closeGate();
                                         StackManager::Instance().SpawnUIScreen("workSheetPopup");
                                     }}};

} // namespace
} // namespace abacoro::rewards
