#include "content/sound/SpokenComparison.h"

#include "content/locale/CurrentLanguage.h"
#include "content/packs/Voice.h"
#include "data/ConstantData.h"

namespace abacoro {
namespace {

constexpr float BetweenNumbers = 0.4f;

} // namespace

std::vector<std::string> spokenComparison(int first, int second, std::string_view language) {
    const std::string one = ConstantData::GetNumberToStringName(std::to_string(first)),
                      other = ConstantData::GetNumberToStringName(std::to_string(second)),
                      verb = ConstantData::GetNumberToStringName(first > second   ? "is>"
                                                                 : first < second ? "is<"
                                                                                  : "is=");
    using enum Locale::Comparison;
    const Locale::Comparison order = Locale::of(language).comparison;
    if (order == VerbBetween) return {one, verb, other};
    if (order == NumbersFirst || first == second) return {one, other, verb};
    return {other, "than", one, first > second ? "is greater" : "is less"};
}

std::vector<std::string> spokenComparison(int first, int second) {
    return spokenComparison(first, second, Voice::isEnglish() ? "EN" : currentLanguage());
}

float pauseAfter(const std::vector<std::string>& comparison, std::size_t word) {
    const bool numbersMeet = comparison.size() == 3 && comparison.back().starts_with("is ");
    return numbersMeet && word == 0 ? BetweenNumbers : 0;
}

} // namespace abacoro
