// A row of the settings tab that leads somewhere else. Whoever has something to offer there registers it in their own
// file; the tab makes the row, takes the tap and clicks.
#pragma once

#include <functional>
#include <string>

#include "base/Registry.h"

namespace abacoro {

struct SettingsLink {
    int place = 0;
    std::string name; // of the row's node
    std::string icon, textId;
    std::string badge{};     // a template that adorns the icon
    bool isPerChild = false; // else it stands among what holds for the whole device
    // Asked whenever the tab comes into view: a row that would lead nowhere is not shown.
    std::function<bool()> isOffered = [] { return true; };
    std::function<void()> open;
    float blockSeconds = 0.5f;
};

} // namespace abacoro
