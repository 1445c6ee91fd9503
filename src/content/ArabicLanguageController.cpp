#include "content/ArabicLanguageController.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "content/LocaleManager.h"
#include "content/ZarifonCore.h"
#include "core/App.h"
#include "core/ConstantData.h"
#include "stage/Storage.h"
#include "stage/Utf8.h"

namespace abacoro {
namespace {

const Registered<ScenePart> part{
    manager<ArabicLanguageController>(ScenePlace::Texts, "ArabicLanguageController", Scene::Lasting)};

bool isRightToLeft(std::string_view code) { return code == "AR" || code == "FA" || code == "UR"; }

std::string digitsOf(const std::string& number, std::string_view code) {
    return ZarifonCore::CorrectString(number, code == "AR" ? ZarifonCore::ARABIC : ZarifonCore::PERSIAN);
}

// The language's own sign for a part of a number, such as "7" or "10"; without one it stays as it is.
std::string sign(const std::string& part, std::string_view locale) {
    return LocaleManager::Instance().GetTextFromIDByLocaleCode("txt_" + part, locale).value_or(part);
}

std::string digitByDigit(const std::string& number, std::string_view locale) {
    std::string result;
    for (const char32_t letter : letters(number)) result += sign(utf8({&letter, 1}), locale);
    return result;
}

// Tamil and Malayalam say 47 as four, ten, seven.
std::string withTens(const std::string& number, std::string_view locale) {
    int value = 0;
    const auto read = std::from_chars(number.data(), number.data() + number.size(), value);
    if (read.ptr != number.data() + number.size() || value < 11 || value > 99) return sign(number, locale);
    std::string result = value < 20 ? "" : sign(std::to_string(value / 10), locale);
    result += sign("10", locale);
    if (value % 10) result += sign(std::to_string(value % 10), locale);
    return result;
}

} // namespace

std::string ArabicLanguageController::NumberConvertToArabic(const std::string& number, std::string_view locale,
                                                            Text* obj, float IncreaseFontSize, bool IsGameplay,
                                                            bool isConvert) {
    std::string shown = number;
    if (isRightToLeft(locale)) {
        if (obj) {
            obj->style.alignByInk = true;
            obj->style.larger = IncreaseFontSize;
        }
        if (ConstantData::isGameplayLocalize || !IsGameplay) shown = digitsOf(number, locale);
    } else if (ConstantData::isGameplayLocalize || isConvert) {
        shown = locale == "ML" || locale == "TA" ? withTens(number, locale) : digitByDigit(number, locale);
    }
    if (obj) obj->willMean(shown, number);
    return shown;
}

void ArabicLanguageController::showNumber(Text& text, const std::string& number) {
    text.setText(
        NumberConvertToArabic(number, LocaleManager::Instance().currentLocale->languageLocale, &text, 0, true));
}

std::string ArabicLanguageController::ValueChangeLocaleWise(const std::string& number,
                                                            std::string_view LAnguagelocale) {
    return isRightToLeft(LAnguagelocale) ? digitsOf(number, LAnguagelocale) : digitByDigit(number, LAnguagelocale);
}

void ArabicLanguageController::SetTablenamelocalization(Text& setText, std::string_view locale, bool ignoreislocalize) {
    if (!ignoreislocalize && !ConstantData::isGameplayLocalize) return;
    std::string shown;
    for (const char letter : setText.text())
        shown += letter >= '0' && letter <= '9' ? NumberConvertToArabic({letter}, locale, nullptr, 0, false, true)
                                                : std::string{letter};
    setText.setText(shown, setText.plain());
}

std::string ArabicLanguageController::ConvertArabicNumberToEnglishNumber(std::string_view text, const Text* TextObj) {
    if (TextObj && TextObj->text() == text) return TextObj->plain();
    std::string result;
    for (const char32_t letter : letters(text)) {
        const bool arabic = letter >= 0x660 && letter <= 0x669, persian = letter >= 0x6F0 && letter <= 0x6F9;
        append(result, arabic ? letter - 0x660 + '0' : persian ? letter - 0x6F0 + '0' : letter);
    }
    return result;
}

bool ArabicLanguageController::IsNumberLocalized() {
    constexpr std::array<std::string_view, 14> own{"AR", "HI", "MR", "TH", "FA", "BN", "GU",
                                                   "KN", "ML", "NE", "PA", "TA", "TE", "UR"};
    const std::string& code = LocaleManager::Instance().currentLocale->languageLocale;
    return std::find(own.begin(), own.end(), code) != own.end();
}

void ArabicLanguageController::activated() {
    LocaleManager::OnLocaleChangedEvent.subscribe(*this, [](const Locale& locale) { apply(locale.languageLocale); });
    // In the start-up scene there is no language yet, only its name from last time.
    const LocaleManager* languages = LocaleManager::existing();
    apply(languages ? languages->currentLocale->languageLocale : Storage::getText("DisplayLoadingScreenLocale", "EN"));
}

void ArabicLanguageController::apply(std::string_view code) {
    if (IsArabicLanguage == isRightToLeft(code)) return;
    IsArabicLanguage = !IsArabicLanguage;
    LanguageChange.raise();
}

} // namespace abacoro
