#include "content/locale/LocalizationExtention.h"

#include "content/locale/ZarifonCore.h"
#include "stage/scene/Node.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {

const ComponentType<LocaleText_Label> type{"LocaleText_Label"};

LocaleText_Label& labelOf(Text& text) {
    LocaleText_Label* label = text.node().get<LocaleText_Label>();
    return label ? *label : text.node().add<LocaleText_Label>();
}

// Every text with an id in its template gets a label.
[[maybe_unused]] const bool registered = [] {
    Text::label = [](Text& text, const Attributes& attributes) { labelOf(text).read(attributes); };
    return true;
}();

int digitsOf(std::string_view code) {
    return code == "AR"   ? ZarifonCore::ARABIC
           : code == "FA" ? ZarifonCore::PERSIAN
           : code == "UR" ? ZarifonCore::URDU
                          : ZarifonCore::LATIN;
}

} // namespace

// ---- one text by its name

std::string LocalizationExtention::GetTextFromID(std::string_view _txtID) {
    return LocaleManager::Instance().GetTextFromID(_txtID).value_or("");
}

std::string LocalizationExtention::GetTextID(const Text& text) {
    const LocaleText_Label* label = text.node().get<LocaleText_Label>();
    return label ? label->txtID : "";
}

void LocalizationExtention::setText(Text& text, const std::string& _text) {
    LocaleText_Label& label = labelOf(text);
    label.txtID.clear();
    label.write(_text);
}

void LocalizationExtention::setTextWithID(Text& text, const std::string& _txtID) {
    setFormattedTextWithID(text, _txtID, {});
}

void LocalizationExtention::setFormattedTextWithID(Text& text, const std::string& _txtID,
                                                   const TextFormation& formation) {
    const std::string found = GetTextFromID(_txtID);
    if (found.empty()) return;
    LocaleText_Label& label = labelOf(text);
    label.txtID = _txtID;
    label.formation = formation;
    label.write(found == "@" ? "" : formation.fill(found));
}

// ---- the label

void LocaleText_Label::read(const Attributes& attributes) {
    txtID = attributes.text("id");
    englishText = attributes.yes("english");
    IsTovikFriendstext = attributes.yes("ownfont");
    isAboutUs = attributes.yes("digits");
}

void LocaleText_Label::copied(const Component& original) {
    const auto& from = static_cast<const LocaleText_Label&>(original);
    txtID = from.txtID;
    defaultFont = from.defaultFont;
    formation = from.formation;
    englishText = from.englishText;
    IsTovikFriendstext = from.IsTovikFriendstext;
    isAboutUs = from.isAboutUs;
    reading_ = from.reading_;
    language_ = from.language_;
    box_ = from.box_;
}

void LocaleText_Label::created() {
    const Text* text = node().get<Text>();
    if (text && language_.empty()) defaultFont = text->style.font;
}

void LocaleText_Label::activated() {
    LocaleManager::OnLocaleChangedEvent.subscribe(*this, &LocaleText_Label::OnLocaleChanged);
    // What other code has written meanwhile stays until the language changes.
    const Locale& locale = *LocaleManager::Instance().currentLocale;
    if (language_ != locale.languageLocale) OnLocaleChanged(locale);
}

void LocaleText_Label::OnLocaleChanged(const Locale& locale) {
    Text* text = node().get<Text>();
    if (!text) return;
    text->style.font = IsTovikFriendstext || locale.LanguageFont.empty() ? defaultFont : locale.LanguageFont;
    language_ = locale.languageLocale;
    if (!txtID.empty()) LocalizationExtention::setFormattedTextWithID(*text, txtID, TextFormation(formation));
}

void LocaleText_Label::write(const std::string& what) {
    Text* text = node().get<Text>();
    if (!text) return;
    const Locale& locale = *LocaleManager::Instance().currentLocale;
    reading_ = what;
    language_ = locale.languageLocale;
    box_ = node().rect().size();
    if (englishText || !LocaleManager::isArabicLang(language_)) return text->setText(what);
    const int digits = isAboutUs ? digitsOf(language_) : ZarifonCore::LATIN;
    text->setLines(ZarifonCore::CorrectWithLineWrapping(what, *text, digits), what);
}

// Lines that are written from right to left are broken anew when there is more or less room for them.
void LocaleText_Label::arrange() {
    if (reading_.empty() || !LocaleManager::isArabicLang(language_) || box_ == node().rect().size()) return;
    if (const Text* text = node().get<Text>(); text && text->plain() == reading_) write(reading_);
}

} // namespace abacoro
