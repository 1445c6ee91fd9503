// Which languages there are, which one is spoken, and all its texts. What a language lacks is said in English.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Singleton.h"
#include "content/locale/Locale.h"
#include "stage/scene/Event.h"

namespace abacoro {

// A text with a place for a value: every `Key`, in practice "###", becomes the `Value`. The words that go with
// a number take their form (Plurals.h).
struct TextFormation {
    std::string Key, Value;
    std::string fill(std::string text) const;
};

// Changes the language and answers with texts by their names. Texts on the screen follow by themselves
// (LocalizationExtention.h).
class LocaleManager : public Singleton<LocaleManager> {
public:
    std::vector<Locale> locales;
    const Locale* currentLocale = nullptr; // there is always one

    static bool isArabicLang(std::string_view localeCode); // written from right to left
    // The language's pages for grown-ups are short.
    static bool IsShortContent();

    // The language has changed, and its texts are there.
    static inline Event<const Locale&> OnLocaleChangedEvent;
    // Game screens write their digits anew.
    static inline Event<> GameplayLocalization;

    // A content pack has brought more texts.
    void readAgain();

    // Nothing happens for a code that no language has.
    void ChangeLocale(std::string_view languageCode);
    const Locale* GetLocaleFromCode(std::string_view languageCode) const;

    // Nothing if neither the language nor English has a text of this name.
    std::optional<std::string> GetTextFromID(std::string_view _txtID) const;
    std::string GetFormattedTextFromID(std::string_view _txtID, const TextFormation& formation) const;
    // In another language than the current one, and only there.
    std::optional<std::string> GetTextFromIDByLocaleCode(std::string_view _txtID, std::string_view localeCode);
    // The name under which this text stands; empty if none.
    std::string GetIDFromText(std::string_view _text) const;

    // The device's language as the code of one that the app has, else "EN".
    std::string getSystemLanguageCode() const;

protected:
    void created() override;

private:
    using Table = std::map<std::string, std::string, std::less<>>; // text by its name
    static std::optional<Table> readTable(std::string_view code);
    void initLocale(const Locale& locale);
    void rememberDeviceLanguage() const;

    Table texts_, english_, otherTexts_;
    std::string otherLanguage_; // whose texts otherTexts_ holds
};

} // namespace abacoro
