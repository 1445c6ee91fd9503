// Lets the grown-ups choose which kind of question the gates ask, and shows a sample of it.
#include <array>

#include "content/sound/AudioManager.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "parents/gate/QuestionBoard.h"
#include "stage/scene/Template.h"

namespace abacoro::parents {
namespace {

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
        closeAtTap(*close_, SheetCloses);
    }

private:
    Child<Node> kinds_{this, "WindowContent/Sheet/Kinds"};
    Child<QuestionBoard> sample_{this, "WindowContent/Sheet/Sample/Container"};
    Child<Button> close_{this, "WindowContent/Sheet/btn_Close"};
};

const ComponentType<ModifyGrownUpScreen> type{"ModifyGrownUpScreen"};

} // namespace
} // namespace abacoro::parents
