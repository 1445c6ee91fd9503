// The rules of the sum grid: three rows of three numbers, some of them blank, and the sum of every row and column.
#pragma once

#include <array>
#include <optional>

namespace abacoro::practice::sumgrid {

inline constexpr int Side = 3;

struct Cell {
    int row = 0, column = 0;
    friend bool operator==(Cell, Cell) = default;
};

using Numbers = std::array<std::array<int, Side>, Side>; // by row, then column; 0 is a blank

class Grid {
public:
    Grid() = default;
    // `shown` is the solution with some of its numbers left blank.
    Grid(const Numbers& solution, const Numbers& shown) : solution_(solution), shown_(shown) {}

    int shown(Cell cell) const { return shown_[cell.row][cell.column]; }
    bool isBlank(Cell cell) const { return shown(cell) == 0; }
    int answer(Cell cell) const { return solution_[cell.row][cell.column]; } // one that fits; there may be more
    int rowSum(int row) const;
    int columnSum(int column) const;
    int blanksInRow(int row) const;
    int blanksInColumn(int column) const;

    // The easiest: the last one of a row, else the last one of a column, else the first. None if the grid is full.
    std::optional<Cell> nextBlank() const;

    // Puts the number into that blank if all sums can still come true with it. Blanks often allow several fillings,
    // so the answers of the other blanks may change with it.
    bool fill(Cell cell, int number);

private:
    bool complete(Numbers& numbers, int largest) const;
    bool canComeTrue(const Numbers& numbers) const;

    Numbers solution_{}, shown_{};
};

// Numbers from 1 to 9, and one or two blanks in every column.
Grid GenerateGrid();

// Three different numbers above 0 in random order: the answer, and two that are no more than 3 away from it.
using Options = std::array<int, 3>;
Options GenerateOptions(int answer);

} // namespace abacoro::practice::sumgrid
