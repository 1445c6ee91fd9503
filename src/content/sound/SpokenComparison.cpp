#include "content/sound/SpokenComparison.h"

#include <algorithm>

#include "base/Lists.h"
#include "content/locale/CurrentLanguage.h"
#include "content/packs/Voice.h"
#include "data/ConstantData.h"

namespace abacoro {
namespace {

constexpr std::string_view VerbComesLast[] = {"BN", "ML", "KN", "TE", "GU", "HI", "MR", "NE", "TA", "PA", "TR"};
constexpr float BetweenNumbers = 0.4f;

} // namespace

std::vector<std::string> spokenComparison(int first, int second, std::string_view language) {
    const std::string one = ConstantData::GetNumberToStringName(std::to_string(first)),
                      other = ConstantData::GetNumberToStringName(std::to_string(second)),
                      verb = ConstantData::GetNumberToStringName(first > second   ? "is>"
                                                                 : first < second ? "is<"
                                                                                  : "is=");
    if (language == "MR" && first != second) return {other, "than", one, first > second ? "is greater" : "is less"};
    if (has(VerbComesLast, language)) return {one, other, verb};
    return {one, verb, other};
}

std::vector<std::string> spokenComparison(int first, int second) {
    return spokenComparison(first, second, Voice::isEnglish() ? "EN" : currentLanguage());
}

float pauseAfter(const std::vector<std::string>& comparison, std::size_t word) {
    const bool numbersMeet = comparison.size() == 3 && comparison.back().starts_with("is ");
    return numbersMeet && word == 0 ? BetweenNumbers : 0;
}

} // namespace abacoro
