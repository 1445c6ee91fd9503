// "Three is less than five" is put together from clips, and in another order it says the opposite.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace abacoro {

// The clips of the voice pack that compare the first number with the second, in the order of that language.
std::vector<std::string> spokenComparison(int first, int second, std::string_view language);

} // namespace abacoro
