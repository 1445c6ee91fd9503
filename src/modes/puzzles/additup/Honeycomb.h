// The rules of adding it up: twenty numbers in five columns, and a target that some of them make together. Those that
// have made it leave, the next target is drawn from the rest, and so on until none is left.
#pragma once

#include <array>
#include <optional>
#include <vector>

namespace abacoro::puzzles::additup {

constexpr int Columns = 5, Rows = 4, Colours = 6;
constexpr int TargetSumRange = 20; // any two blocks stay below it, so a target is always found

// A block is known by the cell that it begins in: column by column, from the top.
constexpr int columnOf(int block) { return block / Rows; }
constexpr int rowOf(int block) { return block % Rows; }

// From 1 to 9; half of them are 7, 8 or 9.
int SelectNumberBasedOnProbability();
// All blocks, in one of five orders to appear in.
std::vector<int> BlocksListFill();
// Every choice among the numbers that adds up to the target, in the order of their positions.
std::vector<std::vector<int>> FindSubsetsThatSumToTarget(const std::vector<int>& nums, int target);

class Honeycomb {
public:
    // New numbers and colours, and no target yet.
    void deal();
    // The sum of two to five blocks in play, or the last block's number. With none left, nothing changes.
    void AnswerGenerate();

    enum class Outcome { Selected, Deselected, TooMuch, Reached };
    struct Move {
        Outcome outcome;
        std::vector<int> blocks; // that were let go because they were too much, or that have left
    };
    Move tap(int block);
    // A free block that leads on to the target from what is selected, if there is one.
    std::optional<int> hint() const;

    int value(int block) const { return at(block).value; }
    int colour(int block) const { return at(block).colour; }
    // The row that it has dropped to.
    int restingRow(int block) const;
    const std::vector<int>& inPlay() const { return BlocksList; }
    std::vector<int> freeBlocks() const { return those(false); }
    int TargetSum() const { return target_; }
    int CurrentSum() const;

private:
    struct Block {
        int value = 0, colour = 0;
        bool isSelected = false;
    };
    Block& at(int block) { return blocks_.at(std::size_t(block)); }
    const Block& at(int block) const { return blocks_.at(std::size_t(block)); }
    std::vector<int> those(bool selected) const;

    std::array<Block, Columns * Rows> blocks_;
    std::array<int, Colours> palette_{0, 1, 2, 3, 4, 5};
    std::vector<int> BlocksList;
    int target_ = 0;
};

} // namespace abacoro::puzzles::additup
