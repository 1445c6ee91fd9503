// Asks before the app is left for the page with more worksheets.
#include "core/navigation/grownups/GrownUpTaps.h"
#include "rewards/worksheets/WorksheetList.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {
namespace {

constexpr TapStyle Tap{.blocks = 0.2f};

class PintrestConformationPopup : public Component {
protected:
    void created() override {
        onTap(*yes_, Tap, [this] {
            WorksheetList::openPage();
            closeIfOnTop(node());
        });
        closeAtTap(*no_, Tap);
    }

private:
    Child<Button> yes_{this, "WindowContent/btn_Yes"}, no_{this, "WindowContent/btn_No"};
};

const ComponentType<PintrestConformationPopup> type{"PintrestConformationPopup"};

} // namespace
} // namespace abacoro::rewards
