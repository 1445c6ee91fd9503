#include "data/XMLParser.h"
#include "base/Stage.h"

#include <iomanip>
#include <sstream>

#include "stage/base/Reading.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"

namespace abacoro {

XmlDocument XMLParser::ParseXML(const std::string& path, FileLocation location) {
    const bool ours = location == FileLocation::ApplicationResource;
    const std::string file = ours ? path + ".xml" : path;
    return xmlFrom(ours ? Resources::read(file) : Storage::readDocument(file), file);
}

bool XMLParser::fileExists(const std::string& path, FileLocation location) {
    return location == FileLocation::ApplicationResource || Storage::hasDocument(path);
}

bool XMLParser::SaveXML(const pugi::xml_document& document, const std::string& fileName, bool doSavePrefs) {
    std::ostringstream text;
    document.save(text, "  ", pugi::format_indent | pugi::format_no_declaration, pugi::encoding_utf8);
    if (!Storage::writeDocument(fileName, text.str())) return false;
    if (doSavePrefs) Storage::set(fileName + "-New", storedDate(std::time(nullptr)));
    return true;
}

std::string storedDate(std::time_t when, const char* form) {
    std::tm local{};
    localtime_r(&when, &local);
    std::ostringstream text;
    text.imbue(std::locale::classic());
    text << std::put_time(&local, form);
    return text.str();
}

} // namespace abacoro
