// Much is spoken, sung or shown in English only; the other languages get a way without words.
#pragma once

#include "content/locale/CurrentLanguage.h"

namespace abacoro {

inline bool isEnglish() { return currentLanguage() == "EN"; }

} // namespace abacoro
