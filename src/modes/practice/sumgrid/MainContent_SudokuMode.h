// The sum grid on the screen: a baking tray with a biscuit for every number and a plate for every sum, and a cake stand
// with three biscuits to choose from. It shows what it is told and judges nothing.
#pragma once

#include <array>
#include <vector>

#include "core/game/AnswerButton.h"
#include "core/game/Speech.h"
#include "modes/practice/sumgrid/Grid.h"

namespace abacoro::practice::sumgrid {

class MainContent_SudokuMode : public Component {
public:
    Event<Cell> blankClicked;
    Event<AnswerButton&> optionClicked;

    // The tray and the stand. They are away at first.
    void comeIn(float delay);
    void goAway();
    void raiseFlour();

    // Takes the place of the grid before, and empties the stand. The blocks drop in one by one after the delay.
    void lay(const Grid& grid, float delay);
    std::vector<Ref<Node>> blocks() const;
    std::vector<Ref<Node>> buttons() const; // the options, then the blanks

    // The cutter stands on one blank at a time, and the lines that tell its number are lit.
    void mark(const Grid& grid, Cell cell);
    void unmark();

    void offer(const Options& options);
    void clearStand();
    Node& option(int number) const; // one of those on offer

    // The tapped biscuit flies to the cell, and stays there or crumbles.
    void showRight(const Grid& grid, Cell cell, AnswerButton& tapped);
    void showWrong(Cell cell, AnswerButton& tapped);

protected:
    void created() override;

private:
    // Row and column `Side` hold the sums; their corner is empty.
    Node& block(Cell cell) const { return *blocks_[cell.row][cell.column]; }
    Node& addBlock(const std::string& kind, Cell cell);
    Routine dropBlocks(float delay);
    Routine countAlong(std::vector<Cell> cells);
    Routine ShowIdleAnimation();
    Routine EnableOptions(Options options);
    Node& carry(AnswerButton& tapped, Cell cell, std::string_view overlay);

    Speech speech_{*this};
    std::array<std::array<Ref<Node>, Side + 1>, Side + 1> blocks_;
    std::vector<Ref<AnswerButton>> options_;
    Ref<Node> marker_;
    bool isFromFirstTime_ = true;
    Child<Node> redBG_{this, "RedBG"};
    Child<Node> gridContainer_{this, "RedBG/GridContainer"};
    Child<Node> rowLane_{this, "RedBG/Sheet/RowLane"};
    Child<Node> columnLane_{this, "RedBG/Sheet/ColumnLane"};
    Child<Node> optionPanel_{this, "RedBG/OptionPanel"};
    Child<Text> answerEditorText_{this, "AnswerEditorText"}; // for developers
    Child<Node> screenChangeParticle_{this, "ScreenChangeParticle"};
};

} // namespace abacoro::practice::sumgrid
