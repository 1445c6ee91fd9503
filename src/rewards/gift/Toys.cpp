/*
 * Draws a toy's number and a box's tease at random from what the caller passes in, keeping no
 * state.
 */
#include "rewards/gift/Toys.h"

#include "base/Chance.h"
#include "base/Lists.h"

namespace abacoro::rewards {
namespace {
constexpr std::size_t NewUpTo = 20;
constexpr int MostJumps = 2;
} // namespace

std::string toyPicture(int number) { return "Texture/Toys/" + std::to_string(number); }

int chooseToy(const std::vector<int>& owned) {
    std::vector<int> toys = numbersBetween(1, ToyCount);
    // With 20 owned at least 25 numbers remain; with 21 nothing is taken out and all 45 stay in
    // the draw.
    if (owned.size() <= NewUpTo)
        for (const int toy : owned) std::erase(toys, toy);
    return anyOf(toys);
}

Tease chooseTease(int teasesSoFar) {
    const auto drawn = Tease(drawBetween(0, 2));
    return drawn == Tease::Jump && teasesSoFar >= MostJumps ? Tease::None : drawn;
}

} // namespace abacoro::rewards
