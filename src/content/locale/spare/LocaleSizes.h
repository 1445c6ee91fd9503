// Sizes and spaces that fit the current script: Chinese letters need other sizes than Latin ones, Devanagari more
// height, German words more width. Each works on the text or the arrangement of its node.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/locale/LocaleManager.h"
#include "stage/text/Text.h"

namespace abacoro {

// One size for each language, when the screen opens; without a row the one of English. Inside the element:
//     <size language="DE" font="30" box="300 60"/>
class UpdateFontSize : public Component {
public:
    struct FontSizeDetails {
        bool IsUpdateFontSize = true;
        Vec2 sizeDelta;
        float fontsize = 0;
        std::string LangugeCode;
    };
    std::vector<FontSizeDetails> fontsizeupdates_List;

    void read(const Attributes& attributes) override;
    void activated() override;
};

// Between which sizes a text is fitted, for each language. Chinese and Japanese letters keep one size if they have no
// row of their own, since they get unreadable soonest. Attributes: parents="yes" for texts of the grown-ups' screens;
// fixed (one size for Chinese and Japanese). Inside the element, OTHER being the languages without a code of theirs:
//     <size language="TA" fit="12 30"/>
class LocaleWiseFontSizeUpdate : public Component {
public:
    struct LocaleFontSetting {
        std::string Language;
        float FontSizeMin = 2, FontSizeMax = 43;
    };
    bool IsForparentstext = false;
    float fontsize = 0; // 0: none
    std::vector<LocaleFontSetting> FontSizeSettings;

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;
    void activated() override;
    void OnLocaleChanged(const Locale& locale);

private:
    void ApplyFontSize(float minSize, float maxSize);
    void ApplyDefaultFontSize(std::string_view code);
    float largest_ = 0; // of the template
};

// Lines stand wider apart in English, Traditional Chinese and Japanese.
class LineSpacing : public Component {
public:
    void activated() override;
};

// Rows of an arrangement stand apart in other languages than English, on old devices whose letters are taller.
class SpcingAdjust : public Component {
public:
    void activated() override;
    void Changelocal(const Locale& loc);
};

// The height of a text's box in some languages, set once. Attributes: HI, MR, DE, ES, FR, PT, RU.
class langaugesWiseHeightChange : public Component {
public:
    void read(const Attributes& attributes) override;
    void started() override;

private:
    std::vector<std::pair<std::string, float>> heights_;
};

} // namespace abacoro
