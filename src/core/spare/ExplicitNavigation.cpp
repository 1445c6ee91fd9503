// The keyboard on a screen that needs no list of its own: the frame goes to whatever can be pressed there.
//     <ExplicitNavigation Firstselectable="btn_nextPage"/>
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {

constexpr float FirstFocusAfter = 0.2f;

class ExplicitNavigation : public ExplicitKeyboardNavigation {
public:
    void read(const Attributes& attributes) override { Firstselectable = attributes.text("Firstselectable"); }

protected:
    void started() override {
        for (Focusable* one : node().allInChildren<Focusable>())
            lstOfExplicitSelectables.push_back({one->node(), one->node()});
        Node& first = node().need(Firstselectable);
        lstOfDefaultSelectables.push_back({first, first});
        IsListLoaded = true;
        ExplicitKeyboardNavigation::started();
        SelectFirstSelectableAfterDelay(FirstFocusAfter);
    }

private:
    std::string Firstselectable;
};

const ComponentType<ExplicitNavigation> type{"ExplicitNavigation"};

} // namespace
} // namespace abacoro
