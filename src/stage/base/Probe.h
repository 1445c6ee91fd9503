// What another program may ask of the app while it plays it. The robot knows the stage only; who knows the answer
// registers it in a file of its own:
//     const Probe top{"top", [](std::string_view) { return StackManager::Instance().GetPeekScreenName(); }};
//
// A word is given the rest of its line and answers with what went wrong, or with nothing if all is well. Plays can use
// every word that is registered, such as:
//   start WHERE      begins the app: at its beginning, or "hub" for the home screen at once
//   begin-in CODE    before the start: makes it begin in this language, as if that had been chosen earlier
//   open SCREEN      opens a screen by its name
//   language CODE    chooses a language as a child's parents would
//   saved XPATH      looks into the child's document on the disk; what went wrong tells what is there instead
// Only these tell what there is instead, and the robot compares:
//   top              the name of the screen on top of the stack
//   setting NAME     the value of the child's setting
//   text-of ID       a text in the current language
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
