// What the standard library lacks for lists: arrays, vectors and the like.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace abacoro {

template <class List, class Value> bool has(const List& list, const Value& value) {
    return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

// The whole numbers between two, both included, the least first.
std::vector<int> numbersBetween(int least, int most);

// What stands between the marks, also where that is nothing. A mark at the very end begins no further part.
std::vector<std::string> split(std::string_view text, char mark);

} // namespace abacoro
