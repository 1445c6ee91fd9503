#include "content/locale/Locale.h"

#include <sstream>

#include "data/XMLParser.h"

namespace abacoro {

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
        all.push_back(std::move(locale));
    }
    return all;
}

} // namespace abacoro
