#include "modes/counting/numbers/Rules.h"

#include <algorithm>

#include "core/drag/Numbers.h"
#include "core/drag/ThingKinds.h"

namespace abacoro::counting {

int mostThings(std::string_view range, int solved) { return std::min(MostThings, drag::largestNumber(range, solved)); }

int drawCount(int most, int before) {
    const int count = drag::chance(1, most);
    return count == before ? count % most + 1 : count;
}

NumberPair NumberPair::draw(int most, bool hasPlayedBefore) {
    const int first = drag::chance(hasPlayedBefore ? 1 : 2, most);
    return {first, drag::chance(1, hasPlayedBefore ? most : first - 1)};
}

std::string NumberPair::sign() const { return first > second ? ">" : first < second ? "<" : "="; }

std::string shapeOf(const std::string& sign, bool isRightToLeft) {
    if (!isRightToLeft || sign == "=") return sign;
    return sign == ">" ? "<" : ">";
}

} // namespace abacoro::counting
