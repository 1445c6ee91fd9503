// The robot's two ways to another language.
#include "content/ArabicLanguageController.h"
#include "content/AssetDeliveryController.h"
#include "content/Locale.h"
#include "stage/Probe.h"
#include "stage/Storage.h"

namespace abacoro {
namespace {

// Does something with a language, by its code in either letter case; answers what is wrong.
template <class What> std::string withLanguage(std::string_view code, What what) {
    const auto same = [code](const Locale& locale) {
        const std::string& known = locale.languageLocale;
        return std::equal(known.begin(), known.end(), code.begin(), code.end(),
                          [](unsigned char a, unsigned char b) { return std::toupper(a) == std::toupper(b); });
    };
    const std::vector<Locale> all = Locale::readList();
    const auto found = std::find_if(all.begin(), all.end(), same);
    if (found == all.end()) return "the app has no language \"" + std::string(code) + "\"";
    what(found->languageLocale);
    return "";
}

const Probe language{"language", [](std::string_view code) {
                         return withLanguage(code, [](const std::string& known) {
                             AssetDeliveryController::Instance().ChooseLanguage(known);
                         });
                     }};

const Probe beginIn{"begin-in", [](std::string_view code) {
                        return withLanguage(code, [](const std::string& known) {
                            AssetDeliveryController::RememberLanguage(known);
                            Storage::set("isGameplayLocalize", "True");
                            // Whoever chose a language has seen the home screen, which forgets old voices at its first
                            // opening.
                            Storage::set("PastryPopUpdateMultiUser", 1);
                        });
                    }};

} // namespace
} // namespace abacoro
