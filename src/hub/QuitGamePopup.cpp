// Asks before the app closes. The back key opens it on the home screen.
#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "hub/MainMenu.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::hub {
namespace {

constexpr float Pause = 0.3f; // after the tap, for its sound

class QuitGamePopup : public Component {
public:
    void onYesButtonClick() {
        answer("quitGame", [] { world().quit(); });
    }
    void onNoButtonClick() {
        if (!answer("stayInGame", [] { StackManager::Instance().OnBackButtonPressed(true); })) return;
        InputController::DisableInputForDelay(Pause);
    }

protected:
    void created() override {
        yes_->clicked.subscribe(*this, &QuitGamePopup::onYesButtonClick);
        no_->clicked.subscribe(*this, &QuitGamePopup::onNoButtonClick);
    }

private:
    // The first answer counts.
    bool answer(const char* name, std::function<void()> what) {
        if (!InputController::canInput() || isCallPending("quitGame") || isCallPending("stayInGame")) return false;
        AudioManager::Instance().PlayButtonClickSound();
        call(name, Pause, std::move(what));
        return true;
    }

    Child<Button> yes_{this, "WindowContent/btn_Yes"}, no_{this, "WindowContent/btn_No"};
};

const ComponentType<QuitGamePopup> type{"QuitGamePopup"};

bool askToQuit(const std::string& top) {
    if (top != "MainScreen") return false;
    if (GameUIController::Instance().isCovered) return true; // nobody would see the question
    if (MainMenu* hub = MainMenu::existing(); hub && hub->sideButtons().isDimmed()) {
        hub->sideButtons().BalgBGOff();
        return true;
    }
    InputController::DisableInputForDelay(0.2f);
    StackManager::Instance().SpawnUIScreen("QuitConformPopup");
    return true;
}
const Registered<BackKeyRow> back{{.place = 6, .act = askToQuit}};

} // namespace
} // namespace abacoro::hub
