// What another program may ask of the app while it plays it. The robot knows the stage only; who knows the answer
// registers it in a file of its own:
//     const Probe top{"top", [](std::string_view) { return StackManager::Instance().GetPeekScreenName(); }};
//
// A word is given the rest of its line and answers with what went wrong, or with nothing if all is well. Plays can use
// every word that is registered (docs/robot.md). Only `top`, `setting` and `text-of` tell what there is instead, and
// the robot compares.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace stage {

class Probe {
public:
    using Answer = std::function<std::string(std::string_view about)>;

    Probe(std::string_view word, Answer answer);
    // Null if nobody answers this word.
    static const Answer* find(std::string_view word);
};

} // namespace stage
