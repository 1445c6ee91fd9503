// What the language screens share. Unlike all others, they show texts in languages that are not the current one.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/locale/LocaleManager.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "stage/text/Text.h"

namespace abacoro::startup {

// ---- languages, by their codes
std::string deviceLanguage();
// Those of the device's country, in the order in which they are suggested there.
std::vector<const Locale*> suggestedLanguages();
// Games write the digits of the language, or Western ones; stored for the device.
void useOwnDigits(bool on);

// ---- texts
std::string textIn(std::string_view code, std::string_view id); // in English if the language lacks it
// "Continue in …"; the language is named in the form that the sentence asks for.
std::string continueIn(std::string_view code, std::string_view languageId = "txt_TitleLanguage");
// Shows words of a language, in its font and its direction.
void write(Text& text, const std::string& words, std::string_view code);
// The children "Text_Main" (the language's own name) and "Text_Sub" (its English one), and "Bubble/Letter" if there
// is one.
void nameLanguage(Node& button, const std::string& code);
// The children "Selected" and "Checkbox", and the colours of the two names.
void markLanguage(Node& button, bool isSelected);

// ---- screens
constexpr TapStyle Tap{.blocks = 0.5f, .bounces = true}; // of all their buttons
// If it is on top, and also where the back key would not: a download that runs keeps that out.
void closeLanguageScreen(Node& screen);
bool isHomeOnTop();

} // namespace abacoro::startup
