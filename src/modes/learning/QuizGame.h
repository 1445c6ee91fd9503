// "Adding Quiz" and "Subtracting Quiz": a sum with a question mark in place of its result, and three numbers, one of
// which belongs there.
#pragma once

#include "core/drag/RingGame.h"
#include "modes/learning/EquationGame.h"

namespace abacoro::learning {

class QuizGame : public EquationGame<RingGame> {
protected:
    Routine showBoard() override;
    void clearBoard() override;
    std::vector<Ref<Node>> equation() const override;
    std::string rightAnswer() const override { return std::to_string(questions.equation().result()); }
    Node& ring() const override { return sum().need("Result"); }

    // Holds the five parts of the equation.
    virtual Node& sum() const { return board().need("MainBoard/MainBoardContent/NumbersAddtion_Panel"); }
    Routine showEquation();
};

} // namespace abacoro::learning
