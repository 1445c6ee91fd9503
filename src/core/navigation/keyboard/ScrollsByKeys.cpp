// On a list: the arrow and page keys move it while its screen is on top. With focusable="yes" it leaves the arrow keys
// to the keyboard's frame, if there is one.
#include "core/navigation/StackManager.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Layout.h"

namespace abacoro {
namespace {

class ScrollsByKeys : public Component {
public:
    void read(const Attributes& attributes) override { hasFocusableRows_ = attributes.yes("focusable"); }

protected:
    void frame() override {
        constexpr float Step = 0.3f, Page = 0.9f, All = 1000; // of the view's height
        const bool arrows = !hasFocusableRows_ || !KeyboardNavigationController::isKeyBoardNavigation;
        const std::pair<const char*, float> keys[] = {{"Up", arrows ? Step : 0},
                                                      {"Down", arrows ? -Step : 0},
                                                      {"PageUp", Page},
                                                      {"PageDown", -Page},
                                                      {"Home", All},
                                                      {"End", -All}};
        for (const Input::Stroke& stroke : world().input.strokes())
            for (const auto& [key, views] : keys)
                if (stroke.key == key) moveBy(views);
    }

private:
    void moveBy(float views) {
        const float shown = view_->shownPart().y;
        if (!StackManager::isOnTop(node()) || shown >= 1 || views == 0) return;
        view_->stopMoving();
        view_->setPosition({0, view_->position().y + views * shown / (1 - shown)});
    }

    Child<ScrollView> view_{this, ""};
    bool hasFocusableRows_ = false;
};

const ComponentType<ScrollsByKeys> type{"ScrollsByKeys"};

} // namespace
} // namespace abacoro
