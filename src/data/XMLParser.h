// Every document of the app goes through here: the children's own, their index, and the read-only ones they are made
// from. A document that is missing or broken reads as none (an empty pointer).
#pragma once

#include <ctime>
#include <memory>
#include <string>

#include <pugixml.hpp>

namespace abacoro {

using XmlDocument = std::shared_ptr<pugi::xml_document>;

class XMLParser {
public:
    enum class FileLocation {
        ApplicationResource = 1, // content of the app, by its path without ending: "DataFiles/Child 1"
        PersistantResource = 2,  // this device's data, by the file's name: "Child 1.xml"
    };

    static XmlDocument ParseXML(const std::string& path, FileLocation location, bool isEncrypted = false);
    // Writes the whole document, or nothing at all and returns false. The time of writing is kept under the device
    // key made of the file's name and "-New".
    static bool SaveXML(const pugi::xml_document& document, const std::string& fileName, bool doSavePrefs = true,
                        bool doEncrypt = false);
};

// A moment as the app stores it, in local time and in English whatever the device speaks: "2026-03-31 17:05:09". Other
// forms are written as for std::put_time.
std::string storedDate(std::time_t when, const char* form = "%Y-%m-%d %H:%M:%S");

} // namespace abacoro
