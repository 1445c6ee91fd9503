// A side button of the home screen. It shows once the screen that it opens is part of the app.
#include "content/AudioManager.h"
#include "core/GameUIController.h"
#include "core/StackManager.h"
#include "stage/Controls.h"
#include "stage/Template.h"

namespace abacoro {
namespace {

// Attribute: screen (its name).
class OpensScreen : public Component {
public:
    void read(const Attributes& attributes) override { screen_ = attributes.text("screen"); }

protected:
    void created() override {
        if (!hasTemplate("Templates/UIScreens/" + screen_)) return node().setActive(false);
        node().get<Button>()->clicked.subscribe(*this, [this] {
            const auto open = [screen = screen_] { StackManager::Instance().SpawnUIScreen(screen); };
            if (GameUIController::Instance().press(node(), 0.5f, open)) AudioManager::Instance().PlayButtonClickSound();
        });
    }

private:
    std::string screen_;
};

const ComponentType<OpensScreen> type{"OpensScreen"};

} // namespace
} // namespace abacoro
