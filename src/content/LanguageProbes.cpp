// The robot's two ways to another language.
#include "content/ArabicLanguageController.h"
#include "content/LocaleManager.h"
#include "stage/Probe.h"
#include "stage/Storage.h"

namespace abacoro {
namespace {

std::string unknown(std::string_view code) {
    const std::vector<Locale> all = Locale::readList();
    if (std::any_of(all.begin(), all.end(), [&](const Locale& locale) { return locale.languageLocale == code; }))
        return "";
    return "the app has no language \"" + std::string(code) + "\"";
}

const Probe language{"language", [](std::string_view code) {
                         LocaleManager::Instance().ChangeLocale(code);
                         return unknown(code);
                     }};

const Probe beginIn{"begin-in", [](std::string_view code) {
                        Storage::set("currentLocaleCode", code);
                        Storage::set("isGameplayLocalize", "True");
                        return unknown(code);
                    }};

} // namespace
} // namespace abacoro
