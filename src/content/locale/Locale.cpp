#include "content/locale/Locale.h"

#include <algorithm>
#include <sstream>

#include "data/XMLParser.h"
#include "stage/base/Log.h"

namespace abacoro {
namespace {

// Which of these words stands in a column, counted from 1; 0 if none does.
template <class Choice = bool>
Choice choice(pugi::xml_node language, const char* column, std::initializer_list<std::string_view> words) {
    const std::string_view word = language.attribute(column).value();
    const auto found = std::ranges::find(words, word);
    if (found == words.end() && !word.empty())
        stage::log("Locale.xml: no language has " + std::string(column) + "=\"" + std::string(word) + '"');
    return Choice(found == words.end() ? 0 : found - words.begin() + 1);
}

} // namespace

std::vector<Locale> Locale::readList() {
    std::vector<Locale> all;
    const XmlDocument document = XMLParser::ParseXML("Locale", XMLParser::FileLocation::ApplicationResource);
    if (!document) return all;
    for (const pugi::xml_node element : document->document_element().children("Locale")) {
        if (!element.attribute("isAvailable").as_bool(true)) continue;
        Locale locale;
        locale.languageName = element.attribute("languageName").value();
        locale.languageLocale = element.attribute("languageLocale").value();
        locale.LanguageFont = element.attribute("LanguageFont").value();
        std::istringstream regions(element.attribute("regionData").value()); // "1 in, 3 np"
        for (LangaugeRegion region; regions >> region.langaugeOrder >> region.regionId;
             locale.regionData.push_back(region))
            if (region.regionId.ends_with(',')) region.regionId.pop_back();
        locale.direction = choice<Direction>(element, "direction", {"right", "mirrored"});
        locale.digits = choice<Digits>(element, "digits", {"Arabic", "Persian", "own", "with tens"});
        locale.script = choice<Script>(element, "script", {"Devanagari", "characters"});
        locale.plurals = element.attribute("plurals").as_string(locale.plurals.c_str());
        locale.comparison = choice<Comparison>(element, "comparison", {"numbers first", "with than"});
        locale.numbers = choice<Numbers>(element, "numbers", {"behind", "measured"});
        locale.countedAgrees = choice(element, "counted", {"agrees"});
        locale.clipsArePlain = choice(element, "clips", {"plain"});
        locale.dateStandsAlone = choice(element, "date", {"alone"});
        locale.placesAreNamed = choice(element, "places", {"named"});
        locale.pagesAreShort = choice(element, "pages", {"short"});
        locale.signatureIsFirst = choice(element, "signature", {"first"});
        all.push_back(std::move(locale));
    }
    return all;
}

const Locale& Locale::of(std::string_view code) {
    static const Locale unknown;
    static std::vector<Locale> all;
    if (all.empty()) all = readList();
    const auto found = std::ranges::find(all, code, &Locale::languageLocale);
    return found == all.end() ? unknown : *found;
}

} // namespace abacoro
