// Shows a question, the boxes for its answer and the number pad. Whoever cannot read the app's language or its digits
// finds those of the device beside them. The gates ask with it, and the chooser shows its samples.
#pragma once

#include <vector>

#include "base/Stage.h"
#include "parents/gate/Question.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro::parents {

class QuestionBoard : public Component {
public:
    Event<char> digitPressed;
    Event<> deletePressed;

    void show(const Question& question);
    void showTyped(const std::string& digits);
    enum class Verdict { None, Right, Wrong };
    void showVerdict(Verdict verdict);
    void shake(float seconds);

protected:
    void created() override;

private:
    void showCode(const std::string& digits);
    void showEquation(const std::string& equation);

    Child<Text> hint_{this, "Hint"};
    Child<Node> DefaulInput{this, "DefaulInput"}, NewInput{this, "NewInput"};
    Child<Text> RandomPassword{this, "DefaulInput/RandomPassword"};
    Child<Text> RandomPassword_English{this, "DefaulInput/RandomPassword_English"};
    Child<Text> equation_{this, "NewInput/Text"}, MiniText{this, "NewInput/MiniText"};
    Child<Node> password_{this, "UserInput/Password"}, NumberPad_Panel{this, "NumberPad_Panel"};
    Child<Button> backBtn{this, "UserInput/btn_DeleteNumber"};
    std::vector<Ref<Node>> boxes_; // one for each digit of the answer
};

} // namespace abacoro::parents
