// What several figures of a room do and say in turn, written down as data.
#pragma once

#include <string>
#include <vector>

#include "house/rooms/CharacterManager.h"

namespace abacoro::house {

// One figure ("Tovik", or a path in the room) and the clips that it plays one after the other.
struct Role {
    std::string who;
    std::vector<std::string> clips;
};

// All its roles and its line begin together. The next beat comes when the first role is played out.
struct Beat {
    std::vector<Role> roles;
    const char* line = nullptr;
    float cutAfter = 0; // seconds, if the next beat does not wait that long
};

using Scene = std::vector<Beat>;
Scene operator+(Scene first, const Scene& second);

// Whoever stops it calms the figures down: they play their clips to the end otherwise.
Routine playScene(Ref<Node> room, Scene scene);

} // namespace abacoro::house
