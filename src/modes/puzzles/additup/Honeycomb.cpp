#include "modes/puzzles/additup/Honeycomb.h"

#include <algorithm>
#include <span>

#include "base/Chance.h"
#include "base/ExtentionMenthods.h"
#include "base/Lists.h"

namespace abacoro::puzzles::additup {
namespace {

using ExtentionMenthods::Shuffle;

constexpr int LowInTen = 2, MiddleInTen = 3; // how many of ten numbers are 1 to 3, and 4 to 6
constexpr int FewestParts = 2, MostParts = 5;
constexpr std::array<int, Columns> LowerColumnsFirst{1, 3, 0, 2, 4};

void Backtrack(std::span<const int> nums, int remaining, std::vector<int>& current,
               std::vector<std::vector<int>>& result) {
    if (remaining == 0) result.push_back(current);
    if (remaining <= 0) return;
    for (std::size_t i = 0; i < nums.size(); ++i) {
        current.push_back(nums[i]);
        Backtrack(nums.subspan(i + 1), remaining - nums[i], current, result);
        current.pop_back();
    }
}

} // namespace

int SelectNumberBasedOnProbability() {
    const int band = drawBetween(0, 9);
    if (band < LowInTen) return drawBetween(1, 3);
    return band < LowInTen + MiddleInTen ? drawBetween(4, 6) : drawBetween(7, 9);
}

std::vector<int> BlocksListFill() {
    enum Pattern { FromLeft, FromRight, FromBelow, Scattered, FromAbove };
    const int pattern = drawBetween(FromLeft, FromAbove);
    std::vector<int> order;
    for (int step = 0; step < Columns * Rows; ++step) {
        int column = LowerColumnsFirst[std::size_t(step % Columns)], row = step / Columns;
        if (pattern == FromLeft || pattern == FromRight) column = columnOf(step), row = rowOf(step);
        if (pattern == FromRight) column = Columns - 1 - column;
        if (pattern == FromBelow) row = Rows - 1 - row;
        order.push_back(column * Rows + row);
    }
    if (pattern == Scattered) Shuffle(order);
    return order;
}

std::vector<std::vector<int>> FindSubsetsThatSumToTarget(const std::vector<int>& nums, int target) {
    std::vector<int> current;
    std::vector<std::vector<int>> result;
    Backtrack(nums, target, current, result);
    return result;
}

// Each run of six blocks has every colour once.
void Honeycomb::deal() {
    target_ = 0;
    BlocksList = numbersBetween(0, int(blocks_.size()) - 1);
    Shuffle(BlocksList);
    for (std::size_t i = 0; i < BlocksList.size(); ++i) {
        if (i > 0 && i % Colours == 0) Shuffle(palette_);
        at(BlocksList[i]) = {.value = SelectNumberBasedOnProbability(), .colour = palette_[i % Colours]};
    }
}

void Honeycomb::AnswerGenerate() {
    if (BlocksList.size() == 1) target_ = value(BlocksList.front());
    if (BlocksList.size() < FewestParts) return;
    for (;;) {
        Shuffle(BlocksList);
        const int parts = drawBetween(FewestParts, MostParts);
        if (parts > std::ssize(BlocksList)) continue;
        target_ = 0;
        for (const int block : std::span(BlocksList).first(std::size_t(parts))) target_ += value(block);
        if (target_ <= TargetSumRange) return;
    }
}

Honeycomb::Move Honeycomb::tap(int block) {
    at(block).isSelected = !at(block).isSelected;
    const int sum = CurrentSum();
    if (sum < target_) return {at(block).isSelected ? Outcome::Selected : Outcome::Deselected, {}};
    const std::vector<int> selected = those(true);
    if (sum == target_) std::erase_if(BlocksList, [this](int each) { return at(each).isSelected; });
    for (const int each : selected) at(each).isSelected = false;
    return {sum == target_ ? Outcome::Reached : Outcome::TooMuch, selected};
}

std::optional<int> Honeycomb::hint() const {
    const std::vector<int> candidates = freeBlocks();
    std::vector<int> values;
    for (const int block : candidates) values.push_back(value(block));
    const auto answers = FindSubsetsThatSumToTarget(values, target_ - CurrentSum());
    for (const int block : candidates)
        for (const std::vector<int>& answer : answers)
            if (has(answer, value(block))) return block;
    return std::nullopt;
}

int Honeycomb::restingRow(int block) const {
    const auto liesBelow = [block](int other) { return columnOf(other) == columnOf(block) && other > block; };
    return Rows - 1 - int(std::ranges::count_if(BlocksList, liesBelow));
}

int Honeycomb::CurrentSum() const {
    int sum = 0;
    for (const int block : those(true)) sum += value(block);
    return sum;
}

std::vector<int> Honeycomb::those(bool selected) const {
    std::vector<int> found = BlocksList;
    std::erase_if(found, [&](int block) { return at(block).isSelected != selected; });
    return found;
}

} // namespace abacoro::puzzles::additup
