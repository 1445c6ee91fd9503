// Small things on a screen that follow the language: fixed numbers and the question mark.
#pragma once

#include "content/locale/LocaleManager.h"
#include "stage/text/Text.h"

namespace abacoro {

// Shows a fixed number in the digits that the child plays with. Attributes: number; tamil (the largest size of its
// letters where numbers are longer, as in Tamil).
class EnglishToCurrentLocaleTextConvert : public Component {
public:
    std::string EnglishNumber;
    float requiredFontSize = 0;

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override {
        *this = static_cast<const EnglishToCurrentLocaleTextConvert&>(original);
    }
    void activated() override;
    void mainscreennumberchange();

private:
    float largest_ = 0; // of the template, for all other languages
};

// Shows the question mark of the current script on a text.
class questionMarkUpdater : public Component {
public:
    void activated() override;
    static void show(Text& text); // once
};

} // namespace abacoro
