// Which toy lies in a gift, and how a box teases before it gives it away.
#pragma once

#include <string>
#include <vector>

namespace abacoro::rewards {

// A child's document holds their numbers, from 1 on.
constexpr int ToyCount = 45;
std::string toyPicture(int number);

// A new one, until the child has more than twenty; from then on any, so that a gift is never empty.
int chooseToy(const std::vector<int>& owned);

// The values are those of "RandomAnimation" in a box's machine.
enum class Tease { None, Shake, Jump };
// A box may shake at any try, but jumps only at the first two.
Tease chooseTease(int teasesSoFar);

} // namespace abacoro::rewards
