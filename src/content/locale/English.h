// Much is spoken, sung or shown in English only; the other languages get a way without words.
#pragma once

#include "content/locale/LocaleManager.h"

namespace abacoro {

inline bool isEnglish() { return LocaleManager::speaks({"EN"}); }

} // namespace abacoro
