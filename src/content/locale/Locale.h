// One language that the app offers.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace abacoro {

// A country in which a language is suggested, and at which place among the suggestions.
struct LangaugeRegion {
    int langaugeOrder = 0;
    std::string regionId;
};

// An entry of the list of languages. It never changes while the app runs.
struct Locale {
    std::string languageName;   // in English
    std::string languageLocale; // its code, in upper case: the identity of a language everywhere in the app
    std::string LanguageFont;   // a family of fonts; empty: texts keep their own
    std::vector<LangaugeRegion> regionData;

    // All languages of the list "Locale.xml", in its order, without those that are not available.
    static std::vector<Locale> readList();
};

} // namespace abacoro
