// Words that change with a number. A text names the place of the number and all forms:
//     У собаки ### {###:кость|кости|костей}.
// The column "plurals" of Locale.xml is the rule by which a language chooses.
#pragma once

#include <string>
#include <string_view>

namespace abacoro {

// Chooses in every group of this place. Where a group has fewer forms than the language, its last stands for the rest.
std::string withPlurals(std::string text, std::string_view place, int number, std::string_view rule);

} // namespace abacoro
