// A strip at the edge of the screen that steps through all languages. Only debug builds have it.
#pragma once

#include "content/locale/LocaleManager.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro {

class LanguageChangeHandler : public Component {
public:
    void OnNextButtonPressed() { step(1); }
    void OnPreviousButtonPressed() { step(-1); }

protected:
    void created() override;
    void activated() override;

private:
    void show(const Locale& locale) { languageName->setText(locale.languageName); }
    void step(int by);

    Child<Text> languageName{this, "languageName"};
    Child<Button> next_{this, "next"};
    Child<Button> previous_{this, "previous"};
};

} // namespace abacoro
