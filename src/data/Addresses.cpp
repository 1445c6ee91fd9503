#include "data/Addresses.h"

#include <algorithm>
#include <array>

#include "base/Stage.h"
#include "data/XMLParser.h"
#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/device/Device.h"

namespace abacoro {
namespace {

pugi::xml_node entry(const XmlDocument& list, const std::string& name) {
    return list ? list->document_element().find_child_by_attribute("name", name.c_str()) : pugi::xml_node();
}

// Read once for each file that the device names.
const XmlDocument& chosenList(const std::string& file) {
    static std::string readFrom;
    static XmlDocument list;
    if (std::exchange(readFrom, file) == file) return list;
    const std::optional<std::string> text = readFile(file);
    if (!text) log(file + " cannot be read");
    return list = xmlFrom(text, file);
}

const XmlDocument& ownList() {
    static const XmlDocument own =
        XMLParser::ParseXML("DataFiles/Addresses", XMLParser::FileLocation::ApplicationResource);
    return own;
}

} // namespace

std::string address(std::string_view name) {
    const XmlDocument& own = ownList();
    const std::string wanted(name), file = Device::fact("addresses");
    if (!entry(own, wanted)) log("DataFiles/Addresses.xml has no address \"" + wanted + "\"");
    return entry(file.empty() ? own : chosenList(file), wanted).attribute("value").value();
}

bool hasAddressOfKind(std::string_view kind) {
    if (!ownList()) return false;
    for (const pugi::xml_node one : ownList()->document_element()) {
        const std::string_view name = one.attribute("name").value();
        if (name.starts_with(kind) && !address(name).empty()) return true;
    }
    return false;
}

bool hasOffers() { return std::ranges::any_of(std::array{"app", "shop", "toy", "tshirt", "book"}, hasAddressOfKind); }

} // namespace abacoro
