// The renaming of a child.
#pragma once

#include <string>

#include "stage/scene/Event.h"

namespace abacoro {

struct EditUserDetails {
    // The new name and the old one. Document and index have the new one; the device key "CurrentActiveFile" follows
    // when all have been told, so that they can tell whether it is the child who plays.
    static inline stage::Event<const std::string&, const std::string&> OnEditUserDetails;
};

} // namespace abacoro
