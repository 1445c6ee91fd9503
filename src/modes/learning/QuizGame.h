// "Adding Quiz" and "Subtracting Quiz": a sum with a question mark in place of its result, and three numbers, one of
// which belongs there.
#pragma once

#include "modes/learning/DragGame.h"

namespace abacoro::learning {

class QuizGame : public DragGame {
public:
    QuizGame() : QuizGame("MainBoard/MainBoardContent/NumbersAddtion_Panel", "MainBoard/ObjectPanel") {}

protected:
    // Where a board has the five parts of the equation, and the holders of its three numbers.
    QuizGame(const char* equationPath, const char* optionsPath)
        : equationPath_(equationPath), optionsPath_(optionsPath) {}

    Routine showBoard(bool isReplay) override;
    Drop judge(Piece& piece) override;
    bool isSolved() const override;
    Routine clearBoard() override;
    std::vector<Ref<Node>> equation() const override;
    std::string rightAnswer() const override { return std::to_string(questions.result()); }

    // What else there is to see, before the numbers to choose from.
    virtual Routine showThings() { co_return; }
    virtual int firstPlace() const { return 1; } // of the answer, as long as the child has never played

    Node& part(int index) const { return board().find(equationPath_)->child(index); }
    Node& result() const { return part(4); }

private:
    Routine showEquation();
    Routine showOptions();

    const char *equationPath_, *optionsPath_;
};

} // namespace abacoro::learning
