// Lines of things, numbers and signs on the screen: in the crates and on the chalkboard.
#pragma once

#include "base/Stage.h"
#include "modes/puzzles/picturesums/Puzzle.h"
#include "modes/puzzles/picturesums/Stock.h"
#include "stage/scene/Node.h"

namespace abacoro::puzzles::picturesums {

// Makes the words the children of `holder`, in a row; numbers and signs are made from the template `letters`. A thing
// is called by its word. Tells how wide the line is.
float writeLine(Node& holder, const Line& line, const Pictures& pictures, std::string_view letters, float gap);

} // namespace abacoro::puzzles::picturesums
