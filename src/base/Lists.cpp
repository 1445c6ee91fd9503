#include "base/Lists.h"

namespace abacoro {

std::vector<int> numbersBetween(int least, int most) {
    std::vector<int> numbers;
    for (int number = least; number <= most; ++number) numbers.push_back(number);
    return numbers;
}

std::vector<std::string> split(std::string_view text, char mark) {
    std::vector<std::string> parts;
    for (std::size_t from = 0; from < text.size(); from += parts.back().size() + 1)
        parts.emplace_back(text.substr(from, text.find(mark, from) - from));
    return parts;
}

} // namespace abacoro
