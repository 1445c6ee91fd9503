// Column addition with carrying, and its twin, column subtraction with borrowing. The child writes a sum of two-digit
// numbers digit by digit, with ten keys. A level is two sums; on the first level Tovik explains every step.
#pragma once

#include <vector>

#include "core/game/AnswerButton.h"
#include "core/game/Game.h"
#include "modes/column/sums/Lesson.h"

namespace abacoro::column {

struct Twin;

// Template attribute: borrows ("yes" for the subtraction).
class ColumnGame : public Game {
public:
    void read(const Attributes& attributes) override;

protected:
    void created() override;
    void started() override;
    Routine nextRound(From from) override;

private:
    // ---- a question
    Routine begin();
    void beginLevel();
    void ask();
    void instruct();
    void setUpKeys();
    void dimKeys(bool dims);
    void OnAnswerButtonClick(AnswerButton& key);
    void answeredRight();
    void awaitStep(float ringAfter);
    void hintAfter(float delay);
    Routine showKey();
    Routine celebrate();

    // ---- the first level
    void guide();
    Routine guideCarrying();
    Routine guideBorrowing();
    void giveTurn(float handAfter);
    Routine leadIn(float time);
    Routine gesture();

    bool isTutorial() const { return currentLevel == 1; }
    const ColumnSum::Step& step() const { return sheet_->sum().steps[step_]; }

    const Twin* twin_ = nullptr;
    int currentLevel = 0, correctQuestionsThisLevel = 0;
    std::size_t step_ = 0;
    std::vector<Ref<AnswerButton>> answerButtons; // 0 to 9

    Child<Node> MainPanel{this, "MainPanel"};
    Child<Node> QuestionPanel{this, "MainPanel/QuestionPanel"};
    Child<Sheet> sheet_{this, "MainPanel/QuestionPanel/Sheet"};
    Child<Lesson> lesson_{this, "MainPanel/QuestionPanel/Sheet"};
    Child<Node> pageing{this, "MainPanel/QuestionPanel/pageing"};
    Child<Button> helpButton_{this, "MainPanel/QuestionPanel/btn_Help"};
    Child<Node> AnswerPanel{this, "MainPanel/AnswerPanel"};
    Child<Node> HelpContentParent{this, "MainPanel/HelpContentParent"};
};

} // namespace abacoro::column
