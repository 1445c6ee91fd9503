#include "parents/ShownEquation.h"

#include <algorithm>

#include "content/locale/ArabicLanguageController.h"
#include "stage/base/Reading.h"

namespace abacoro::parents {
namespace {

std::string shownPart(const std::string& part) {
    const bool isNumber = part.size() < 9 && part.find_first_not_of("0123456789") == std::string::npos;
    if (!isNumber) return part == "-" ? "\u2212" : part == "x" ? "\u00D7" : part;
    return ArabicLanguageController::inChosenDigits(part);
}

} // namespace

void showEquation(Text& text, const std::string& equation) {
    std::vector<std::string> parts = wordsOf(equation);
    if (ArabicLanguageController::IsArabicLanguage) std::ranges::reverse(parts);
    std::string shown;
    for (const std::string& part : parts) shown += (shown.empty() ? "" : " ") + shownPart(part);
    text.setText(shown, equation);
}

} // namespace abacoro::parents
