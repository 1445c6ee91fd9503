// Links into the app name an event, such as the launch of a new game.
#pragma once

#include <string>

#include "base/Singleton.h"

namespace abacoro {

class StoreEventManager : public Singleton<StoreEventManager> {
public:
    std::string myEventName; // of the last accepted link; empty if there is none
};

} // namespace abacoro
