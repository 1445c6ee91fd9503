// The language that the app is in.
#pragma once

#include <string>

#include "content/locale/LocaleManager.h"

namespace abacoro {

inline const Locale& currentLocale() { return *LocaleManager::Instance().currentLocale; }
// Its code, such as "EN".
inline const std::string& currentLanguage() { return currentLocale().languageLocale; }

} // namespace abacoro
