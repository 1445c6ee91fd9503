// Counts the launches of the app. The first one is a special case in many places.
#pragma once

#include "core/Singleton.h"

namespace abacoro {

class SelectLangugaeFromSystemLangaugeController : public Singleton<SelectLangugaeFromSystemLangaugeController> {
public:
    int LaunchCountForInitalHelp = 0; // 1 on the first launch

protected:
    void created() override;
};

} // namespace abacoro
