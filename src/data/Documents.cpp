#include "data/Documents.h"

#include <set>
#include <sstream>

#include "data/GameDataManager.h"
#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/device/Storage.h"

namespace abacoro {
namespace {

XmlDocument lastGoodOf(const std::string& file) {
    return xmlFrom(Storage::readLastGood(file), "the last good copy of " + file);
}

// Whether it has any part of the template. Another program's document does not: without this it would be filled up, and
// saved over the last good copy.
bool isOurs(const XmlDocument& document, const std::string& templateName) {
    const XmlDocument fresh = templateOf(templateName);
    const pugi::xml_node parts = fresh ? fresh->document_element() : pugi::xml_node();
    const auto isThere = [&](pugi::xml_node part) { return document->document_element().child(part.name()); };
    return !parts.first_child() || parts.find_child(isThere);
}

// What was read of the file, if it is such a document. If not, the file is moved out of the way.
XmlDocument usable(const std::string& file, const std::optional<std::string>& text, const std::string& templateName) {
    if (const XmlDocument document = xmlFrom(text, file)) {
        if (isOurs(document, templateName)) return document;
        log(file + " holds something else");
    }
    Storage::setAside(file);
    return nullptr;
}

XmlDocument openStandIn(const std::string& standIn, const std::string& templateName) {
    if (!Storage::hasDocument(standIn)) return nullptr;
    const XmlDocument document = usable(standIn, Storage::readDocument(standIn), templateName);
    return document ? document : lastGoodOf(standIn);
}

std::string printed(pugi::xml_node row) {
    std::ostringstream text;
    row.print(text, "", pugi::format_raw);
    return text.str();
}

void keepFurther(pugi::xml_node row, pugi::xml_node other, const char* counter) {
    if (!row || other.attribute(counter).as_int() <= row.attribute(counter).as_int()) return;
    row.parent().insert_copy_after(other, row);
    row.parent().remove_child(row);
}

// Prizes and report rows of both, and the higher of each count. Choices stay as they were before the trouble, since
// those of a stand-in may only be the template's. Doing it twice changes nothing.
void addWhatWasWon(pugi::xml_node child, pugi::xml_node meanwhile) {
    for (const char* name : {"Stickers", "Gifts", "Stamps", "ReportData"})
        if (const pugi::xml_node won = meanwhile.child(name))
            addRows(child.child(name) ? child.child(name) : child.append_child(name), won);
    for (const pugi::xml_node row : meanwhile.child("CertificateData"))
        keepFurther(child.child("CertificateData").find_child_by_attribute("id", row.attribute("id").value()), row,
                    "completeCount");
    for (const pugi::xml_node row : meanwhile.child("Prefference"))
        if (const std::string_view name = row.name(); name.ends_with("Count") || name.ends_with("CompletedQuestion"))
            keepFurther(child.child("Prefference").child(row.name()), row, "Value");
}

} // namespace

void addRows(pugi::xml_node section, pugi::xml_node other) {
    std::multiset<std::string> there;
    for (const pugi::xml_node row : section) there.insert(printed(row));
    for (const pugi::xml_node row : other)
        if (!there.extract(printed(row))) section.append_copy(row);
}

std::string storedChild() {
    const std::string name = Storage::getText(CurrentChild, FirstChild);
    return GameDataManager::isNameAllowed(name) ? name : FirstChild;
}

XmlDocument templateOf(const std::string& name) {
    return XMLParser::ParseXML("DataFiles/" + name, XMLParser::FileLocation::ApplicationResource);
}

XmlDocument makeDocument(const std::string& name, const std::string& templateName) {
    const XmlDocument document = templateOf(templateName);
    if (document) XMLParser::SaveXML(*document, fileOf(name));
    return document;
}

XmlDocument openDocument(const std::string& name, const std::string& templateName, bool* mended) {
    const std::string file = fileOf(name), standIn = Storage::standInOf(file);
    const bool exists = Storage::hasDocument(file);
    const std::optional<std::string> text = exists ? Storage::readDocument(file) : std::nullopt;
    const bool isBarred = exists && !text;
    const XmlDocument meanwhile = openStandIn(standIn, templateName);
    XmlDocument document = isBarred ? meanwhile : usable(file, text, templateName);
    if (document && !meanwhile) return document;

    if (mended) *mended = true;
    if (!document) document = lastGoodOf(file);
    if (!document) document = meanwhile;
    if (!document && exists) document = templateOf(templateName);
    if (!document) return nullptr;
    if (isBarred) {
        // Without a stand-in the next change would be saved over it.
        if (!XMLParser::SaveXML(*document, standIn, false) && !Storage::hasDocument(standIn)) Storage::setAside(file);
        return document;
    }
    if (meanwhile && meanwhile != document) addWhatWasWon(document->document_element(), meanwhile->document_element());
    if (XMLParser::SaveXML(*document, file)) Storage::removeDocument(standIn);
    return document;
}

std::string fileInUse(const std::string& name) {
    const std::string file = fileOf(name), standIn = Storage::standInOf(file);
    return Storage::hasDocument(standIn) ? standIn : file;
}

void setAttribute(pugi::xml_node row, const char* attribute, const std::string& value) {
    pugi::xml_attribute found = row.attribute(attribute);
    if (!found) found = row.append_attribute(attribute);
    found.set_value(value.c_str());
}

} // namespace abacoro
