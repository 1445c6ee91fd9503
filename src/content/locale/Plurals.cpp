#include "content/locale/Plurals.h"

namespace abacoro {
namespace {

int formOf(int number, std::string_view language) {
    const int ones = number % 10, belowHundred = number % 100;
    const bool isTeen = belowHundred >= 11 && belowHundred <= 19;
    const bool endsInOne = ones == 1 && !isTeen, endsInFew = ones >= 2 && ones <= 4 && !isTeen;
    if (language == "RU" || language == "UK" || language == "HR" || language == "SR")
        return endsInOne ? 0 : endsInFew ? 1 : 2;
    if (language == "LT") return endsInOne ? 0 : ones >= 2 && !isTeen ? 1 : 2;
    if (number == 1) return 0;
    if (language == "PL") return endsInFew ? 1 : 2;
    if (language == "CS" || language == "SK") return number >= 2 && number <= 4 ? 1 : 2;
    if (language == "RO") return number == 0 || (belowHundred >= 1 && belowHundred <= 19) ? 1 : 2;
    if (language == "AR") return number == 2 ? 1 : belowHundred >= 3 && belowHundred <= 10 ? 2 : 3;
    return 1;
}

std::string_view pick(std::string_view forms, int form) {
    for (; form > 0 && forms.find('|') != forms.npos; --form) forms.remove_prefix(forms.find('|') + 1);
    return forms.substr(0, forms.find('|'));
}

} // namespace

std::string withPlurals(std::string text, std::string_view place, int number, std::string_view language) {
    const std::string opening = "{" + std::string(place) + ":";
    for (std::size_t at = 0; (at = text.find(opening, at)) != text.npos;) {
        const std::size_t first = at + opening.size(), end = text.find('}', first);
        if (end == text.npos) break;
        const std::string word(pick(std::string_view(text).substr(first, end - first), formOf(number, language)));
        text.replace(at, end + 1 - at, word);
    }
    return text;
}

} // namespace abacoro
