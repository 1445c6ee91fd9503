#include "content/locale/LocaleTexts.h"

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {
const ComponentType<EnglishToCurrentLocaleTextConvert> number{"EnglishToCurrentLocaleTextConvert"};
const ComponentType<questionMarkUpdater> questionMark{"questionMarkUpdater"};
} // namespace

// ---- numbers

void EnglishToCurrentLocaleTextConvert::read(const Attributes& attributes) {
    EnglishNumber = attributes.text("number");
}

void EnglishToCurrentLocaleTextConvert::activated() {
    LocaleManager::OnLocaleChangedEvent.subscribe(*this, [this](const Locale&) { mainscreennumberchange(); });
    LocaleManager::GameplayLocalization.subscribe(*this, &EnglishToCurrentLocaleTextConvert::mainscreennumberchange);
    mainscreennumberchange();
}

void EnglishToCurrentLocaleTextConvert::mainscreennumberchange() {
    if (Text* text = node().get<Text>()) ArabicLanguageController::showNumber(*text, EnglishNumber);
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
