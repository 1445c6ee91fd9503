// Explains the sum on the sheet beside it, step by step: what is said is shown at that moment, and where it happens.
// Each explanation ends with a pale digit in the box that is filled next. Its routines belong to whoever starts them.
#pragma once

#include <string>

#include "core/game/Speech.h"
#include "modes/column/sums/Beads.h"
#include "modes/column/sums/Note.h"
#include "modes/column/sums/Sheet.h"

namespace abacoro::column {

class Lesson : public Component {
public:
    // Takes the notes and beads of the last sum away.
    void clear();

    // Shows that the ones are too few, and writes the borrow itself.
    Routine borrow();
    // How the digit of this box is found: the ones or the tens of the result, or the carry. It ends with the digit in
    // its box; the last line may still be to come, unless it is broken off.
    Routine explain(Cell box);
    void breakOff();
    // All of it, with the pencil in the child's place.
    Routine workThrough();

private:
    Routine addOnes();
    Routine carry();
    Routine takeOnes();
    Routine tens();
    Routine tellRow(Ref<Note> note, std::vector<Term> terms, bool ofTens, std::function<void(int)> withTerm = {});
    Routine tellComparison();
    void reveal(Note& note, int place, const Term& term);
    Routine rewrite(Cell box, std::string line);
    Routine lead(Cell box, Vec2 from, std::string line, float flight);
    Routine say(std::string line, float atLeast);
    Term term(Cell cell) const;
    int digit(Cell cell) const { return sheet_->sum().digitAt(cell); }

    Speech speech_{*this};
    Child<Sheet> sheet_{this, ""};
    Child<Beads> beads_{this, "Level_1Parent/Beads"};
    Child<Note> comparison_{this, "Level_1Parent/equation_1"};
    Child<Note> ones_{this, "Level_1Parent/equation_2"};
    Child<Note> tens_{this, "Level_1Parent/equation_3"};
};

} // namespace abacoro::column
