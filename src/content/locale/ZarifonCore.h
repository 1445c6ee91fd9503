// Brings Arabic, Persian, Urdu and Hebrew texts into the form in which they are shown. The screen draws letters from
// left to right as they come, so a text is turned into the order of seeing, and Arabic letters get the shape that their
// neighbours ask for.
#pragma once

#include <string>
#include <string_view>

namespace stage {
class Text;
}

namespace abacoro {

class ZarifonCore {
public:
    // Which digits stand for 0 to 9.
    enum numCase { LATIN, ARABIC, PERSIAN, URDU };
    // LATIN for a language that writes its own digits in its table.
    static numCase digitsOf(std::string_view languageCode);

    // One line. Words swap their places; a number or a foreign word stays readable. The tags <b>, <i>, <size=…> and
    // <color=…> stay around what they enclose. Any other numsFormat than those above means LATIN.
    static std::string CorrectString(std::string_view text, int numsFormat);

    // Several lines, broken for this element as it is now. The lines of the answer are final: give them to
    // Text::setLines.
    static std::string CorrectWithLineWrapping(std::string_view text, const stage::Text& textComponent, int numsFormat);
};

} // namespace abacoro
