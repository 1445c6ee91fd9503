#include "base/Stage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro {
namespace {

// A button that is an answer. Who drags it to its place, as the pieces of other boards, has chosen it, too.
class ChoiceButton : public Button {
public:
    void onBeginDrag(const Pointer&) override {}
    void onEndDrag(const Pointer&) override { press(); }
};
const ComponentType<ChoiceButton> type{"ChoiceButton"};

} // namespace
} // namespace abacoro
