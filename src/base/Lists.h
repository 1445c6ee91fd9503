// What the standard library lacks for lists: arrays, vectors and the like.
#pragma once

#include <algorithm>
#include <random>
#include <string>
#include <string_view>
#include <vector>

#include "base/Stage.h"
#include "stage/scene/World.h"

namespace abacoro {

template <class List, class Value> bool has(const List& list, const Value& value) {
    return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

// One of a list that is not empty, from the source that questions and rewards draw from.
template <class List> const auto& anyOf(const List& list, std::mt19937& source = world().chance) {
    return std::data(list)[std::uniform_int_distribution<std::size_t>(0, std::size(list) - 1)(source)];
}
// The same for decoration: questions and rewards stay as they would be without it. Takes {"Wave", "Nod"}, too.
template <class List = std::initializer_list<std::string_view>> const auto& anyForShow(const List& list) {
    return anyOf(list, world().decoration);
}

// The whole numbers between two, both included, the least first.
std::vector<int> numbersBetween(int least, int most);

// What stands between the marks, also where that is nothing. A mark at the very end begins no further part.
std::vector<std::string> split(std::string_view text, char mark);

} // namespace abacoro
