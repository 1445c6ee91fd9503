// "Three is less than five" is put together from clips, and in another order it says the opposite.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace abacoro {

// The clips of the voice pack that compare the first number with the second, in the order of that language.
std::vector<std::string> spokenComparison(int first, int second, std::string_view language);
// The same for the voice that speaks now, which is the English one if the language's own is not there.
std::vector<std::string> spokenComparison(int first, int second);

// Seconds of silence after that word. Two numbers in a row need some, or "twenty, three" is heard as "twenty-three".
float pauseAfter(const std::vector<std::string>& comparison, std::size_t word);

} // namespace abacoro
