// Asks before the app closes. The back key opens it on the home screen.
#include "content/AudioManager.h"
#include "core/InputController.h"
#include "core/StackManager.h"
#include "stage/Controls.h"
#include "stage/Template.h"

namespace abacoro {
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

const Registered<BackKeyRow> back{{.place = 6, .act = [](const std::string& top) {
                                       if (top != "MainScreen") return false;
                                       InputController::DisableInputForDelay(0.2f);
                                       StackManager::Instance().SpawnUIScreen("QuitConformPopup");
                                       return true;
                                   }}};

} // namespace
} // namespace abacoro
