#include "data/Addresses.h"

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

} // namespace

std::string address(std::string_view name) {
    static const XmlDocument own =
        XMLParser::ParseXML("DataFiles/Addresses", XMLParser::FileLocation::ApplicationResource);
    const std::string wanted(name), file = Device::fact("addresses");
    if (!entry(own, wanted)) log("DataFiles/Addresses.xml has no address \"" + wanted + "\"");
    return entry(file.empty() ? own : chosenList(file), wanted).attribute("value").value();
}

} // namespace abacoro
