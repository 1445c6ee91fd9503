// The rules of the number crossword: short sums that run across and down, and share a number where they cross.
//
//     9 + ? = 12
//     -       -
//     4       ?
//     =       =
//     ? + 2 = 7
//
// Every sum has a blank, and each blank has just one number with which all sums come true.
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "modes/puzzles/crossmath/Filler.h"

namespace abacoro::puzzles::crossmath {

// Ordered as they are read. Column 0 is where a line begins, on whichever side that is.
struct Place {
    int row = 0, column = 0;
    friend auto operator<=>(const Place&, const Place&) = default;
};

// The cells of a sum: number, sign, number, "=", result.
using Span = std::array<Place, 5>;

enum class Answer { None, Wrong, Right }; // the last one that a blank got

struct Puzzle {
    int size = 0;                       // rows, and as many columns
    std::map<Place, std::string> cells; // those that belong to a sum; blanks, too, hold their number
    std::vector<Span> sums;
    std::map<Place, Answer> blanks;

    int numberAt(Place place) const { return std::stoi(cells.at(place)); }
    int openBlanks(const Span& sum) const;
    bool isComplete() const;
    // The sum through this blank that has the fewest others open: the one to work it out from.
    const Span& sumFor(Place blank) const;
    // What is asked after this blank: an untried one further on, else from the top, else one that was answered wrong.
    std::optional<Place> blankAfter(std::optional<Place> last) const;
};

enum class Size { Small, Large }; // five rows with up to four sums, or seven with up to six

// Each blank is the only one in some sum: whichever a child taps first, it never has to guess.
Puzzle GenerateGridBlocks(Size size, Filler& filler);

// So many different numbers in random order, one of which is the answer.
std::vector<int> optionsFor(int answer, std::size_t count);

} // namespace abacoro::puzzles::crossmath
