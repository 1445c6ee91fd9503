// Small things on a screen that follow the language: fixed numbers and the question mark.
#pragma once

#include "content/locale/LocaleManager.h"
#include "stage/text/Text.h"

namespace abacoro {

// Shows a fixed number in the digits that the child plays with. Attribute: number.
class EnglishToCurrentLocaleTextConvert : public Component {
public:
    std::string EnglishNumber;

    void read(const Attributes& attributes) override;
    void activated() override;
    void mainscreennumberchange();
};

// Shows the question mark of the current script on a text.
class questionMarkUpdater : public Component {
public:
    void activated() override;
    static void show(Text& text); // once
};

} // namespace abacoro
