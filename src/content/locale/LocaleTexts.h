// Small things on a screen that follow the language: fixed numbers, pictures with something written on them, the
// question mark.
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
    void copied(const Component& original) override;
    void activated() override;
    void mainscreennumberchange();

private:
    float largest_ = 0; // of the template, for all other languages
};

// Shows the child that is named after the current language ("EN", "HI", …), and none if there is none. Attribute:
// others="yes" shows the child "Other" in every language but English.
class ImageLocalization : public Component {
public:
    bool ImageSameForAllLanguages = false;

    void read(const Attributes& attributes) override;
    void activated() override;
    void LocalizeImage();
};

// Shows the question mark of the current script on a text.
class questionMarkUpdater : public Component {
public:
    void activated() override;
    static void show(Text& text); // once
};

// A button that changes fixed number texts between Western digits and those of the language, beginning with Western
// ones.
class NumberdigitLangChange : public Component {
public:
    static inline Event<bool> OnDigitLangChange; // Western digits?
    bool isClickOnButton = true;                 // what the next press asks for

protected:
    void created() override;

private:
    void OnButtonClick();
};

// A number text that follows that button. Attributes: english, other (the same number in both kinds of digits).
class numberTextEngllishValue : public Component {
public:
    std::string EnglishValue, OtherLangValue;

    void read(const Attributes& attributes) override;
    void activated() override;

private:
    void onDigitLangChange(bool IsNumberEnglish);
};

} // namespace abacoro
