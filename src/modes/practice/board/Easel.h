// What the child sees of one round: the board with its six rows, and the strip of pieces before it.
#pragma once

#include <vector>

#include "core/game/Speech.h"
#include "modes/practice/board/EquationRow.h"

namespace abacoro::practice {

class Easel : public Component {
public:
    // Writes the equations; the centre line is drawn, and the rows appear pair by pair.
    void present(const Sheet& sheet);
    EquationRow& row(int index) const { return *arrOfQuestions.at(std::size_t(index)); }
    Node& board() const { return *MainBoard; }
    std::vector<Ref<Node>> answerBoxes() const;

    // New pieces take the place of the old ones. They stay hidden until the game lets them pop up.
    void setAnsOptionPanel(const std::vector<int>& numbers);
    std::vector<Ref<Node>> pieces() const { return pieces_; }
    void popUpAllPieces();
    static int numberOn(const Node& piece);
    void shrinkPiecesBut(const Node& kept);
    void hideStrip();

private:
    Routine displayBoardLine();
    Routine displayQuestionObjAnim();

    Speech speech_{*this};
    std::vector<Ref<EquationRow>> arrOfQuestions;
    std::vector<Ref<Node>> pieces_;
    Ref<Node> filling_; // holds them
    Child<Node> MainBoard{this, "MainBoard"}, boardCenterLine{this, "MainBoard/CenterLine"};
    Child<Node> OptionsPanel{this, "OptionsPanel"}, options_{this, "OptionsPanel/Options"};
};

} // namespace abacoro::practice
