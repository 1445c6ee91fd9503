// How additions and signs are shown, on the river and in the help alike.
//
// All of it is laid out from left to right. Where the language asks for it, a template mirrors a whole row and turns
// only the digits back, so the crocodile's mouth stays open towards the larger sum.
#pragma once

#include "base/Stage.h"
#include "modes/counting/sums/Comparison.h"
#include "stage/text/Text.h"

namespace abacoro::counting::sums {

// "7+5", in the child's digits and in the direction in which the child reads.
void SetExpressionText(Text& text, Addition addition);

// The crocodile of that sign takes the place of the one that this node held.
void showCrocodile(Node& holder, CompareOperatorType type);
// The crocodile below this node snaps twice; that of the equals sign, who can't choose, looks to both sides.
void snap(const Node& holder);

} // namespace abacoro::counting::sums
