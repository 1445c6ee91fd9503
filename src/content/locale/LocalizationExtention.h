// Texts on the screen by their names. An element that was once given a name follows every change of language.
//
// In a template, <Text id="txt_QuitGame"/> is all it takes. Further attributes of such a text: english="yes" (never
// written from right to left), ownfont="yes" (keeps its font in every language), digits="yes" (numbers inside it have
// the digits that the child plays with). From code:
//
//     LocalizationExtention::setTextWithID(*title, "txtTitle");
//     LocalizationExtention::setFormattedTextWithID(*title, "txtHello", {"###", name});
#pragma once

#include <string>
#include <string_view>

#include "content/locale/LocaleManager.h"
#include "stage/text/Text.h"

namespace abacoro {

struct LocalizationExtention {
    // Shows a text that is no entry of a table: a child's name, a line put together by code. Its own letters decide
    // which way it runs, whatever the language.
    static void setText(Text& text, const std::string& _text);
    // A name that no table has leaves the element as it is. The text "@" means an empty one.
    static void setTextWithID(Text& text, const std::string& _txtID);
    static void setFormattedTextWithID(Text& text, const std::string& _txtID, const TextFormation& formation);
    static std::string GetTextFromID(std::string_view _txtID);
    // For words of another language than the current one: its letters may look different.
    static void setLanguage(Text& text, const Locale& locale);
    // A promise such as "no advertising" may have a second wording, "txt_Promise_WithOffers", for an app that leads to
    // things to buy or install. This is the id of the one that is true; every text of a template goes by it.
    static std::string idOfPromise(const std::string& _txtID);
    // Empty if the element was never given one.
    static std::string GetTextID(const Text& text);
};

// Keeps one text in the current language. Switched off, it leaves the text to the code that writes it.
class LocaleText_Label : public Component {
public:
    std::string txtID;
    TextFormation formation;         // the value inside the text, if it has a place for one
    bool englishText = false;        // never written from right to left
    bool IsTovikFriendstext = false; // keeps its font whatever the language
    bool isAboutUs = false;          // numbers have the digits that the child plays with

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const LocaleText_Label&>(original); }
    void activated() override;
    void arrange() override;

    void OnLocaleChanged(const Locale& locale);
    // Writes the text into the element, in the order in which its letters are seen.
    void write(const std::string& text);

private:
    void dress(Text& text, const Locale& locale); // in the font of that language

    std::string defaultFont, reading_, language_; // what was written, and in which language
    Vec2 box_;                                    // the room that the lines were broken for
};

} // namespace abacoro
