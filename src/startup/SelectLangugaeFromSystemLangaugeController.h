// Counts the launches of the app. The first one is a special case in many places.
#pragma once

#include "base/Singleton.h"

namespace abacoro::startup {

class SelectLangugaeFromSystemLangaugeController : public Singleton<SelectLangugaeFromSystemLangaugeController> {
public:
    int LaunchCountForInitalHelp = 0; // 1 on the first launch

protected:
    void created() override;
};

} // namespace abacoro::startup
