#include "content/locale/LocaleTexts.h"

#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "data/ConstantData.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro {
namespace {
const ComponentType<EnglishToCurrentLocaleTextConvert> number{"EnglishToCurrentLocaleTextConvert"};
const ComponentType<ImageLocalization> image{"ImageLocalization"};
const ComponentType<questionMarkUpdater> questionMark{"questionMarkUpdater"};
const ComponentType<NumberdigitLangChange> digitButton{"NumberdigitLangChange"};
const ComponentType<numberTextEngllishValue> digitText{"numberTextEngllishValue"};
} // namespace

// ---- numbers

void EnglishToCurrentLocaleTextConvert::read(const Attributes& attributes) {
    EnglishNumber = attributes.text("number");
    requiredFontSize = attributes.number("tamil");
}

void EnglishToCurrentLocaleTextConvert::copied(const Component& original) {
    largest_ = static_cast<const EnglishToCurrentLocaleTextConvert&>(original).largest_;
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

// ---- pictures

void ImageLocalization::read(const Attributes& attributes) { ImageSameForAllLanguages = attributes.yes("others"); }

void ImageLocalization::activated() {
    LocaleManager::OnLocaleChangedEvent.subscribe(*this, [this](const Locale&) { LocalizeImage(); });
    LocalizeImage();
}

void ImageLocalization::LocalizeImage() {
    const std::string& code = currentLanguage();
    const std::string& wanted = code != "EN" && ImageSameForAllLanguages ? "Other" : code;
    for (const Ref<Node>& picture : childrenOf(node())) picture->setActive(picture->name() == wanted);
}

// ---- the question mark

void questionMarkUpdater::activated() {
    Text* text = node().get<Text>();
    if (!text) return;
    LocaleManager::OnLocaleChangedEvent.subscribe(*this, [text](const Locale&) { show(*text); });
    show(*text);
}

void questionMarkUpdater::show(Text& text) { text.setText(currentLocale().isMirrored() ? "؟" : "?", "?"); }

// ---- two kinds of digits

void NumberdigitLangChange::created() {
    if (Button* button = node().get<Button>()) button->clicked.subscribe(*this, &NumberdigitLangChange::OnButtonClick);
}

void NumberdigitLangChange::OnButtonClick() {
    isClickOnButton = !isClickOnButton;
    OnDigitLangChange.raise(!isClickOnButton);
}

void numberTextEngllishValue::read(const Attributes& attributes) {
    EnglishValue = attributes.text("english");
    OtherLangValue = attributes.text("other");
}

void numberTextEngllishValue::activated() {
    NumberdigitLangChange::OnDigitLangChange.subscribe(*this, &numberTextEngllishValue::onDigitLangChange);
}

void numberTextEngllishValue::onDigitLangChange(bool IsNumberEnglish) {
    if (Text* text = node().get<Text>()) text->setText(IsNumberEnglish ? EnglishValue : OtherLangValue, EnglishValue);
}

} // namespace abacoro
