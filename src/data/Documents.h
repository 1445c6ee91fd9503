// How the children's documents and their index get through trouble with their files. Names come without ".xml".
//
// A damaged one is set aside, and its last good copy takes its place. One that cannot be read is left alone and tried
// again whenever it is opened: the child plays on a stand-in meanwhile, and keeps what it wins there.
#pragma once

#include <string>

#include "data/XMLParser.h"

namespace abacoro {

constexpr const char* FirstChild = "Child 1"; // also the template for every new child
constexpr const char* Index = "UserData";
constexpr const char* CurrentChild = "CurrentActiveFile"; // device key
// The name under that key; the first child's if no child can have it.
std::string storedChild();
bool isSameName(const std::string& one, const std::string& other); // in any letter case

inline std::string fileOf(const std::string& name) { return name + ".xml"; }
XmlDocument templateOf(const std::string& name);
XmlDocument makeDocument(const std::string& name, const std::string& templateName);
// None if there is nothing of that name; from the template if nothing of it can be used. `mended` tells whether
// something may have got lost.
XmlDocument openDocument(const std::string& name, const std::string& templateName, bool* mended = nullptr);
// Where the opened document is saved: its own file, or that of its stand-in.
std::string fileInUse(const std::string& name);

// Appends the rows of `other` that the section does not hold yet.
void addRows(pugi::xml_node section, pugi::xml_node other);
void setAttribute(pugi::xml_node row, const char* attribute, const std::string& value);

} // namespace abacoro
