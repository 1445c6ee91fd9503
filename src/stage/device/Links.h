// Links that lead into the app. On a desktop the program is started with one; if it runs already, the link is passed
// on, and the running one comes to the front.
#pragma once

#include <optional>
#include <string>

namespace stage {

struct Links {
    static void arrive(std::string link);
    // The oldest that nobody has taken yet: the one that started the app waits until its receiver is there.
    static std::optional<std::string> take();

    // From now on this program gets the links that later ones pass on.
    static void listen();
    static bool passOn(const std::string& link); // false if nobody listens; an empty one only calls
    static bool wasCalled();                     // by a later program, since the last time somebody asked
};

} // namespace stage
