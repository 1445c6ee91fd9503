// Asks before the app is left for the page with more worksheets.
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "rewards/worksheets/WorksheetList.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {
namespace {

constexpr float TapBlocks = 0.2f;

class PintrestConformationPopup : public Component {
protected:
    void created() override {
        yes_->clicked.subscribe(*this, [this] { answer(true); });
        no_->clicked.subscribe(*this, [this] { answer(false); });
    }

private:
    void answer(bool leaves) {
        if (!takesTap(node(), TapBlocks, usualClick)) return;
        if (leaves) WorksheetList::openPage();
        StackManager::Instance().OnBackButtonPressed(true);
    }

    Child<Button> yes_{this, "WindowContent/btn_Yes"}, no_{this, "WindowContent/btn_No"};
};

const ComponentType<PintrestConformationPopup> type{"PintrestConformationPopup"};

} // namespace
} // namespace abacoro::rewards
