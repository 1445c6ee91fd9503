// An equation on a screen for grown-ups looks as it would on the child's board.
#pragma once

#include <string>

#include "stage/text/Text.h"

namespace abacoro::parents {

// In the digits that the child plays with, and from the right where boards are mirrored. Blanks part its numbers and
// signs: "7 - 2 = 5".
void showEquation(stage::Text& text, const std::string& equation);

} // namespace abacoro::parents
