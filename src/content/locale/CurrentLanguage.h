// The language that the app is in.
#pragma once

#include <string>

#include "content/locale/LocaleManager.h"

namespace abacoro {

// Its code, such as "EN".
inline const std::string& currentLanguage() { return LocaleManager::Instance().currentLocale->languageLocale; }

} // namespace abacoro
