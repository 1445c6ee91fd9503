// A side button of the home screen. It shows once the screen that it opens is part of the app.
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "data/ConstantData.h"
#include "data/GameDataManager.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::hub {
namespace {

// Attributes: screen (its name), setting (the child's switch that can hide the button).
class OpensScreen : public Component {
public:
    void read(const Attributes& attributes) override {
        screen_ = attributes.text("screen");
        setting_ = attributes.text("setting");
    }

protected:
    void created() override {
        if (!StackManager::hasScreen(screen_)) return node().setActive(false);
        if (!setting_.empty()) {
            GameDataManager::OnLoadUser.subscribe(*this, [this] { followSetting(); });
            followSetting();
        }
        node().need<Button>().clicked.subscribe(*this, [this] {
            const auto open = [screen = screen_] { StackManager::Instance().SpawnUIScreen(screen); };
            if (GameUIController::Instance().press(node(), 0.5f, open)) AudioManager::Instance().PlayButtonClickSound();
        });
    }

private:
    void followSetting() { node().setActive(ConstantData::OnCheckPrefsValue(setting_)); }

    std::string screen_, setting_;
};

const ComponentType<OpensScreen> type{"OpensScreen"};

} // namespace
} // namespace abacoro::hub
