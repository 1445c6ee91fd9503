#include "content/locale/SpokenComparison.h"

#include <algorithm>

#include "data/ConstantData.h"

namespace abacoro {
namespace {

constexpr std::string_view VerbComesLast[] = {"BN", "ML", "KN", "TE", "GU", "HI", "MR", "NE", "TA", "PA", "TR"};

} // namespace

std::vector<std::string> spokenComparison(int first, int second, std::string_view language) {
    const std::string one = ConstantData::GetNumberToStringName(std::to_string(first)),
                      other = ConstantData::GetNumberToStringName(std::to_string(second)),
                      verb = ConstantData::GetNumberToStringName(first > second   ? "is>"
                                                                 : first < second ? "is<"
                                                                                  : "is=");
    if (language == "MR" && first != second) return {other, "than", one, first > second ? "is greater" : "is less"};
    if (std::ranges::count(VerbComesLast, language) > 0) return {one, other, verb};
    return {one, verb, other};
}

} // namespace abacoro
