#include "content/locale/Plurals.h"

#include <algorithm>

#include "base/ExtentionMenthods.h"
#include "base/Lists.h"

namespace abacoro {
namespace {

// "2-4", "*1" or "%3-10".
bool holds(std::string_view numbers, int number) {
    const char ending = numbers.front();
    if (ending == '*' && number % 100 >= 11 && number % 100 <= 19) return false;
    if (ending == '*' || ending == '%') numbers.remove_prefix(1);
    const auto limits = split(numbers, '-');
    const int seen = ending == '*' ? number % 10 : ending == '%' ? number % 100 : number;
    return seen >= ExtentionMenthods::TryParseInt(limits.front(), seen + 1) &&
           seen <= ExtentionMenthods::TryParseInt(limits.back(), seen - 1);
}

int formOf(int number, std::string_view rule) {
    const auto forms = split(rule, '|');
    const auto suits = [&](const std::string& form) {
        return std::ranges::any_of(split(form, ' '),
                                   [&](const std::string& numbers) { return holds(numbers, number); });
    };
    return int(std::find_if(forms.begin(), forms.end() - 1, suits) - forms.begin()); // the last is "rest"
}

std::string_view pick(std::string_view forms, int form) {
    for (; form > 0 && forms.find('|') != forms.npos; --form) forms.remove_prefix(forms.find('|') + 1);
    return forms.substr(0, forms.find('|'));
}

} // namespace

std::string withPlurals(std::string text, std::string_view place, int number, std::string_view rule) {
    const std::string opening = "{" + std::string(place) + ":";
    for (std::size_t at = 0; (at = text.find(opening, at)) != text.npos;) {
        const std::size_t first = at + opening.size(), end = text.find('}', first);
        if (end == text.npos) break;
        const std::string word(pick(std::string_view(text).substr(first, end - first), formOf(number, rule)));
        text.replace(at, end + 1 - at, word);
    }
    return text;
}

} // namespace abacoro
