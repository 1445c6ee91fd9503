// The change to another child.
#pragma once

#include <string>

#include "stage/scene/Event.h"

namespace abacoro {

struct StudentDetailSet {
    // Another child plays now, and its document is loaded: its name, and whether the row only showed at its start who
    // plays already.
    static inline stage::Event<const std::string&, bool> OnChangeUser;
};

} // namespace abacoro
