// "Adding Puzzle" and "Subtracting Puzzle": an equation whose five parts lie loose below it. Each goes onto the block
// that shows the same; of two equal ones either fits.
#pragma once

#include "modes/learning/EquationGame.h"

namespace abacoro::learning {

class PuzzleGame : public EquationGame<DragGame> {
protected:
    void drawQuestion() override;
    Routine showBoard() override;
    Node& target() const override { return *openBlock()->node; }
    Drop judge(const Piece& piece) override;
    Node* placeOf(const Piece& piece) const override;
    void place(Piece& piece) override;
    bool isSolved() const override { return openBlock() == nullptr; }
    void clearBoard() override;
    std::vector<Ref<Node>> equation() const override;
    std::string rightAnswer() const override;
    void pickedUp(Node& piece) override;
    void startHints(float every) override;

private:
    struct Block {
        Ref<Node> node, target; // the target shows the block's part of the equation
        std::string token;
        bool isSolved = false;
        bool isOpenNear(const Piece& piece, float reach) const;
    };
    const Block* openBlock() const; // the first one in the order of reading; null when all are solved
    void fillBlock(int index, const std::string& token);
    Block* blockFor(const Piece& piece); // the first open one within reach that shows the same
    void react(const Piece& piece);
    static Routine lowerSolved(Ref<Node> panel);

    std::vector<Block> blocks_;
    std::vector<std::string> order_; // of the pieces, from left to right
};

} // namespace abacoro::learning
