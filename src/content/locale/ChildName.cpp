#include "content/locale/ChildName.h"

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/LocaleManager.h"
#include "data/Documents.h"
#include "data/GameDataManager.h"

namespace abacoro {

std::string shownName(const std::string& child) {
    if (child != FirstChild) return child;
    const std::string one = ArabicLanguageController::inChosenDigits(1);
    const std::string shown = LocaleManager::Instance().GetFormattedTextFromID("txt_FirstChild", {"###", one});
    return GameDataManager::Instance().IsStudentAddAlready(shown) ? child : shown;
}

std::string nameInSentence(const std::string& child) {
    std::string name = shownName(child);
    if (const auto blank = name.find(' '); child == FirstChild && blank != name.npos) name.replace(blank, 1, "\u00A0");
    return name;
}

} // namespace abacoro
