#include "modes/counting/numbers/Rules.h"

#include <algorithm>

#include "core/drag/Numbers.h"
#include "core/drag/ThingKinds.h"
#include "data/ConstantData.h"

namespace abacoro::counting {
namespace {

constexpr std::string_view VerbComesLast[] = {"BN", "ML", "KN", "TE", "GU", "HI", "NE", "TA", "PA", "TR"};

} // namespace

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

std::vector<std::string> NumberPair::words(std::string_view language) const {
    const std::string one = ConstantData::GetNumberToStringName(std::to_string(first)),
                      other = ConstantData::GetNumberToStringName(std::to_string(second)),
                      verb = ConstantData::GetNumberToStringName("is" + sign());
    if (language == "MR" && first != second) return {other, "than", one, first > second ? "is greater" : "is less"};
    if (language == "MR" || std::ranges::count(VerbComesLast, language) > 0) return {one, other, verb};
    return {one, verb, other};
}

std::string shapeOf(const std::string& sign, bool isRightToLeft) {
    if (!isRightToLeft || sign == "=") return sign;
    return sign == ">" ? "<" : ">";
}

} // namespace abacoro::counting
