// A comment to the maker's support, with a few facts of the app and the device.
#pragma once

#include <string>

namespace abacoro::outreach {

// Nobody hears how it went, so it is not for a screen that thanks. Nothing is sent while the address "support" is
// empty.
void postuserfeedback(const std::string& feedback);

} // namespace abacoro::outreach
