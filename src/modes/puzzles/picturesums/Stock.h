// Which two things the stall sells next. None comes again before all have had their turn, whoever plays and however
// often the app is closed: the device keeps the names that are left.
#pragma once

#include <array>
#include <string>
#include <vector>

namespace abacoro::puzzles::picturesums {

// The paths of two different pictures. There are at least two names.
using Pictures = std::array<std::string, 2>;
Pictures takeFromStock(const std::vector<std::string>& allNames);

} // namespace abacoro::puzzles::picturesums
