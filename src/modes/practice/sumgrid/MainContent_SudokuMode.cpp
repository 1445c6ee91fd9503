#include "modes/practice/sumgrid/MainContent_SudokuMode.h"

#include <algorithm>
#include <string>

#include "base/Build.h"
#include "base/Chance.h"
#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "stage/scene/Template.h"

namespace abacoro::practice::sumgrid {
namespace {

const ComponentType<MainContent_SudokuMode> type{"MainContent_SudokuMode"};

constexpr float Pitch = 142; // from block to block; the signs on the paper are drawn to it
constexpr float AwayScale = 0.6f, ArabicLarger = 20;

// All in seconds.
constexpr float Fades = 0.25f, Shrinks = 0.3f, DropGap = 0.14f, DropFalls = 0.18f, CountGap = 0.2f, Flight = 0.3f;
constexpr float OptionsLeave = 0.15f, FirstOptionsAfter = 0.25f, OptionGap = 0.1f, WrongStays = 1, IdleLasts = 2;
constexpr int IdleAfterLeast = 5, IdleAfterMost = 10;

// Of a row or column, from the middle of the tray.
float offsetOf(int index) { return (float(index) - Side / 2.f) * Pitch; }

void write(Text& text, int number) { ArabicLanguageController::showNumber(text, number, ArabicLarger); }

void light(Node& lane, Vec2 at) {
    lane.setAnchored(at);
    lane.setOpacity(0);
    fadeTo(lane, 1, Fades);
}

} // namespace

void MainContent_SudokuMode::created() {
    if (IsDevelopmentBuild) answerEditorText_->node().setActive(true);
    for (AnswerButton* button : optionPanel_->allInChildren<AnswerButton>()) {
        options_.emplace_back(button);
        button->clicked().subscribe(*this, [this, option = options_.back()] { optionClicked.raise(*option); });
    }
}

// ---- coming and going

void MainContent_SudokuMode::comeIn(float delay) {
    fadeTo(*redBG_, 1, Fades).delay(delay);
    scaleTo(*redBG_, 1, Fades).ease(Ease::OutBack).delay(delay);
    speech_.effect("TrayReady", delay);
    redBG_->catchesTouches = true;
}

void MainContent_SudokuMode::goAway() {
    fadeTo(*redBG_, 0, Fades);
    scaleTo(*redBG_, AwayScale, Shrinks);
    redBG_->catchesTouches = false;
}

void MainContent_SudokuMode::raiseFlour() {
    showAnew(*screenChangeParticle_);
    speech_.effect("FlourPuff");
}

// ---- the blocks

void MainContent_SudokuMode::lay(const Grid& grid, float delay) {
    for (const Ref<Node>& old : blocks()) old->destroy();
    for (const Ref<AnswerButton>& option : options_) option->node().need("Button").setActive(false);
    for (int row = 0; row < Side; ++row) {
        for (int column = 0; column < Side; ++column) {
            const Cell cell{row, column};
            if (grid.isBlank(cell))
                addBlock("Block_Empty", cell).need<Button>().clicked.subscribe(*this, [this, cell] {
                    blankClicked.raise(cell);
                });
            else
                write(addBlock("Block_Number", cell).need<Text>("Number"), grid.shown(cell));
        }
        write(addBlock("Block_Question_Right", {row, Side}).need<Text>("Number"), grid.rowSum(row));
    }
    for (int column = 0; column < Side; ++column)
        write(addBlock("Block_Question_Bottom", {Side, column}).need<Text>("Number"), grid.columnSum(column));
    start(dropBlocks(delay));
}

Node& MainContent_SudokuMode::addBlock(const std::string& kind, Cell cell) {
    blocks_[cell.row][cell.column] = spawn("Templates/SumGrid/" + kind, *gridContainer_);
    Node& added = block(cell);
    added.setName(kind + std::to_string(cell.row) + std::to_string(cell.column));
    const float direction = ArabicLanguageController::direction();
    added.setAnchored({direction * offsetOf(cell.column), -offsetOf(cell.row)});
    return added;
}

Routine MainContent_SudokuMode::dropBlocks(float delay) {
    co_await seconds(delay);
    for (const Ref<Node>& next : blocks()) {
        if (!next) co_return;
        next->setActive(true);
        speech_.effect("BiscuitOnTray", DropFalls);
        co_await seconds(DropGap);
    }
}

std::vector<Ref<Node>> MainContent_SudokuMode::blocks() const { return childrenOf(*gridContainer_); }

std::vector<Ref<Node>> MainContent_SudokuMode::buttons() const {
    std::vector<Ref<Node>> all;
    for (const Node* part : {optionPanel_.get(), gridContainer_.get()})
        for (Button* button : part->allInChildren<Button>()) all.emplace_back(button->node());
    return all;
}

// ---- the chosen blank

// A line in which nothing else is missing tells the number by itself. If there is none, row and column are both lit.
void MainContent_SudokuMode::mark(const Grid& grid, Cell cell) {
    unmark();
    marker_ = block(cell).need("Question_Mark_Anim");
    marker_->setActive(true);
    marker_->need<Machine>().set("Idle", 0);
    trigger(*marker_, "Entry");
    start("marker", ShowIdleAnimation());
    answerEditorText_->setText(std::to_string(grid.answer(cell)));

    const auto [row, column] = cell;
    const bool rowTells = grid.blanksInRow(row) == 1, columnTells = grid.blanksInColumn(column) == 1;
    if (rowTells || !columnTells) {
        light(*rowLane_, {0, -offsetOf(row)});
        start("marker", countAlong({{row, 0}, {row, 1}, {row, 2}, {row, Side}}));
    }
    if (!rowTells) {
        light(*columnLane_, {offsetOf(column), 0});
        start("marker", countAlong({{0, column}, {1, column}, {2, column}, {Side, column}}));
    }
}

void MainContent_SudokuMode::unmark() {
    stop("marker");
    if (marker_) marker_->setActive(false);
    for (Node* lane : {rowLane_.get(), columnLane_.get()}) {
        stopTweens(*lane);
        fadeTo(*lane, 0, Fades);
    }
}

Routine MainContent_SudokuMode::countAlong(std::vector<Cell> cells) {
    for (const Cell cell : cells) {
        co_await seconds(CountGap);
        trigger(block(cell), "Count");
    }
}

// Two ways to call for attention, and a quiet turn.
Routine MainContent_SudokuMode::ShowIdleAnimation() {
    for (int way = 1;; way = (way + 1) % 3) {
        co_await seconds(float(drawForShow(IdleAfterLeast, IdleAfterMost)));
        marker_->need<Machine>().set("Idle", way);
        co_await seconds(IdleLasts);
        marker_->need<Machine>().set("Idle", 0);
    }
}

// ---- the options

void MainContent_SudokuMode::offer(const Options& options) {
    stop("EnableOptions");
    start("EnableOptions", EnableOptions(options));
}

// Those that leave do not answer any more. The right one has flown to its cell.
void MainContent_SudokuMode::clearStand() {
    optionPanel_->interactive = false;
    for (const Ref<AnswerButton>& option : options_)
        if (option->node().need<Machine>("Button").state() != "Correct") option->leave();
}

Routine MainContent_SudokuMode::EnableOptions(Options options) {
    clearStand();
    co_await seconds(std::exchange(isFromFirstTime_, false) ? FirstOptionsAfter : OptionsLeave);
    optionPanel_->interactive = true;
    for (std::size_t i = 0; i < options.size(); ++i) {
        AnswerButton& option = *options_.at(i);
        option.show(options[i]);
        write(option.node().need<Text>("Button/Ans_Text"), options[i]);
        option.node().setName("Option_" + std::to_string(options[i]));
    }
    for (const Ref<AnswerButton>& option : options_) {
        option->enter();
        speech_.effect("_objectEntrySound");
        co_await seconds(OptionGap);
    }
}

Node& MainContent_SudokuMode::option(int number) const {
    return (*std::ranges::find(options_, number, [](const Ref<AnswerButton>& o) { return o->value(); }))->node();
}

// ---- answers

Node& MainContent_SudokuMode::carry(AnswerButton& tapped, Cell cell, std::string_view overlay) {
    Node& biscuit = block(cell).need(overlay);
    write(biscuit.need<Text>("Number"), tapped.value());
    showAnew(biscuit);
    biscuit.setPosition(tapped.node().position());
    moveTo(biscuit, {0, 0}, Flight);
    return biscuit;
}

void MainContent_SudokuMode::showRight(const Grid& grid, Cell cell, AnswerButton& tapped) {
    tapped.answerRight();
    carry(tapped, cell, "Right_Parent");
    block(cell).need<Button>().interactable = false;
    if (grid.blanksInRow(cell.row) == 0) block({cell.row, Side}).need("Star").setActive(true);
    if (grid.blanksInColumn(cell.column) == 0) block({Side, cell.column}).need("Star").setActive(true);
}

void MainContent_SudokuMode::showWrong(Cell cell, AnswerButton& tapped) {
    tapped.answerWrong();
    const Ref<Node> biscuit = carry(tapped, cell, "Wrong_Parent");
    call("crumble", WrongStays, [biscuit] {
        if (biscuit) biscuit->setActive(false);
    });
}

} // namespace abacoro::practice::sumgrid
