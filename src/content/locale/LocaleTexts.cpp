#include "content/locale/LocaleTexts.h"

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "data/ConstantData.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {
const ComponentType<EnglishToCurrentLocaleTextConvert> number{"EnglishToCurrentLocaleTextConvert"};
const ComponentType<questionMarkUpdater> questionMark{"questionMarkUpdater"};
} // namespace

// ---- numbers

void EnglishToCurrentLocaleTextConvert::read(const Attributes& attributes) {
    EnglishNumber = attributes.text("number");
    requiredFontSize = attributes.number("tamil");
}

void EnglishToCurrentLocaleTextConvert::activated() {
    LocaleManager::OnLocaleChangedEvent.subscribe(*this, [this](const Locale&) { mainscreennumberchange(); });
    LocaleManager::GameplayLocalization.subscribe(*this, &EnglishToCurrentLocaleTextConvert::mainscreennumberchange);
    mainscreennumberchange();
}

void EnglishToCurrentLocaleTextConvert::mainscreennumberchange() {
    Text* text = node().get<Text>();
    if (!text) return;
    if (largest_ == 0) largest_ = text->style.largest;
    const bool own = ConstantData::isGameplayLocalize && ArabicLanguageController::IsNumberLocalized();
    const bool isLong = own && currentLocale().digits == Locale::Digits::WithTens;
    text->style.largest = isLong && requiredFontSize > 0 ? requiredFontSize : largest_;
    ArabicLanguageController::showNumber(*text, EnglishNumber);
}

// ---- the question mark

void questionMarkUpdater::activated() {
    Text* text = node().get<Text>();
    if (!text) return;
    LocaleManager::OnLocaleChangedEvent.subscribe(*this, [text](const Locale&) { show(*text); });
    show(*text);
}

void questionMarkUpdater::show(Text& text) { text.setText(currentLocale().isMirrored() ? "؟" : "?", "?"); }

} // namespace abacoro
