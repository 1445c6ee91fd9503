// Sets a story as a first reader would: every sentence begins a line, and has one line or two even ones, or three where
// the words are long.
#pragma once

#include <string>
#include <string_view>

#include "base/Stage.h"
#include "content/locale/Locale.h"
#include "stage/text/TextBlock.h"

namespace abacoro::column::wordproblem {

struct SetStory {
    std::string text; // with its line breaks
    float size = 0;
};
// As large as the page allows, from `style.largest` down. At `style.smallest` a sentence takes the lines that it needs.
// A number stays on the line of what it counts, unless that takes small letters.
SetStory typeset(std::string_view story, TextStyle style, Vec2 page,
                 Locale::Numbers numbers = Locale::Numbers::BeforeThings);

} // namespace abacoro::column::wordproblem
