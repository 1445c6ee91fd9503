#include "data/XMLParser.h"

#include <iomanip>
#include <sstream>

#include "base/Stage.h"
#include "data/DataEncryptor.h"
#include "data/Keys.h"
#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/device/Resources.h"

namespace abacoro {
namespace {

std::optional<std::string> through(std::string (*cipher)(const std::string&), const std::string& text,
                                   const std::string& file) {
    try {
        return cipher(text);
    } catch (const std::runtime_error& trouble) {
        log(file + ": " + trouble.what());
        return std::nullopt;
    }
}

} // namespace

XmlDocument XMLParser::ParseXML(const std::string& path, FileLocation location, bool isEncrypted) {
    const bool ours = location == FileLocation::ApplicationResource;
    const std::string file = ours ? path + ".xml" : path;
    std::optional<std::string> text = ours ? Resources::read(file) : Storage::readDocument(file);
    if (text && isEncrypted && !ours) text = through(DataEncryptor::Decrypt, *text, file);
    return xmlFrom(text, file);
}

bool XMLParser::SaveXML(const pugi::xml_document& document, const std::string& fileName, bool doSavePrefs,
                        bool doEncrypt) {
    std::ostringstream text;
    document.save(text, "  ", pugi::format_indent | pugi::format_no_declaration, pugi::encoding_utf8);
    const std::optional<std::string> stored =
        doEncrypt ? through(DataEncryptor::Encrypt, text.str(), fileName) : text.str();
    if (!stored || !Storage::writeDocument(fileName, *stored)) return false;
    if (doSavePrefs) Storage::set(fileName + keys::SavedAt, storedDate(std::time(nullptr)));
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
