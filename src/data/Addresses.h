// Every address outside the app stands in "DataFiles/Addresses.xml". As the app is shipped they are all empty, and what
// leads only to an empty one is not shown.
#pragma once

#include <string>
#include <string_view>

namespace abacoro {

// Empty if there is none. A name that the app's own file does not list is a mistake, and logged.
std::string address(std::string_view name);
// Whether any is filled in whose name begins so: "app" for the maker's other apps.
bool hasAddressOfKind(std::string_view kind);
// Whether the app leads to anything to buy or to install.
bool hasOffers();

} // namespace abacoro
