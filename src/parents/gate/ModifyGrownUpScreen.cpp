// Lets the grown-ups choose which kind of question the gates ask, and shows a sample of it.
#include <array>

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "parents/gate/QuestionBoard.h"
#include "stage/scene/Template.h"

namespace abacoro::parents {
namespace {

constexpr float CloseBlocks = 0.8f, ClosesAfter = 0.3f;

struct Choice {
    Kind kind;
    const char* toggle;
};
constexpr std::array<Choice, 4> Choices{{{Kind::Code, "defaultoption"},
                                         {Kind::Addition, "add"},
                                         {Kind::Subtraction, "sub"},
                                         {Kind::Multiplication, "mul"}}};

class ModifyGrownUpScreen : public Component {
protected:
    void started() override {
        const Kind chosen = chosenKind();
        sample_->show(sampleQuestion(chosen));
        for (const Choice& choice : Choices)
            if (choice.kind == chosen) kinds_->need<Toggle>(choice.toggle).set(true);
        for (const Choice& choice : Choices)
            kinds_->need<Toggle>(choice.toggle).changed.subscribe(*this, [this, kind = choice.kind](bool isOn) {
                AudioManager::Instance().PlayButtonClickSound();
                if (!isOn) return;
                choose(kind);
                sample_->show(sampleQuestion(kind));
            });
        close_->clicked.subscribe(*this, &ModifyGrownUpScreen::onCloseButtonClick);
    }

private:
    void onCloseButtonClick() {
        if (!InputController::canInput()) return;
        GameUIController::Instance().Object_Scale_Animation(&close_->node());
        AudioManager::Instance().PlayButtonClickSound();
        InputController::DisableInputForDelay(CloseBlocks);
        call("onClosePress", ClosesAfter, [] { StackManager::Instance().OnBackButtonPressed(true); });
    }

    Child<Node> kinds_{this, "WindowContent/Sheet/Kinds"};
    Child<QuestionBoard> sample_{this, "WindowContent/Sheet/Sample/Container"};
    Child<Button> close_{this, "WindowContent/Sheet/btn_Close"};
};

const ComponentType<ModifyGrownUpScreen> type{"ModifyGrownUpScreen"};

} // namespace
} // namespace abacoro::parents
