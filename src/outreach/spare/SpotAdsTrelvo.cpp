#include "content/locale/LocalizationExtention.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro::outreach {
namespace {

// A small banner with the name of the studio.
class SpotAdsTrelvo : public Component {
protected:
    void created() override { closeAtTap(*close_, {.blocks = 0.5f, .click = grownUpClick}); }
    void activated() override {
        LocalizationExtention::setFormattedTextWithID(*txtQnApp, "txtTeamName", {"###", "Quenvale"});
    }

private:
    Child<Text> txtQnApp{this, "WindowContent/txtQnApp"};
    Child<Button> close_{this, "WindowContent/btnClose"};
};

const ComponentType<SpotAdsTrelvo> type{"SpotAdsTrelvo"};

} // namespace
} // namespace abacoro::outreach
