// Counts the launches of the app and decides what appears over the home screen by itself: on the first launch the
// offer of a language and then the help for newcomers, on the second a language whose voice came late.
#pragma once

#include "base/Singleton.h"

namespace abacoro::startup {

class SelectLangugaeFromSystemLangaugeController : public Singleton<SelectLangugaeFromSystemLangaugeController> {
public:
    int LaunchCountForInitalHelp = 0; // 1 on the first launch

protected:
    void created() override;
    void started() override { start(launch()); }

private:
    Routine launch();
    Routine SystemLanguageDetectFlow();
};

} // namespace abacoro::startup
