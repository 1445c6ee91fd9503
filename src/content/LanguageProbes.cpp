// The robot's two ways to another language.
#include <algorithm>

#include "content/AssetDeliveryController.h"
#include "content/Locale.h"
#include "stage/Probe.h"
#include "stage/Reading.h"
#include "stage/Storage.h"

namespace abacoro {
namespace {

// Does something with a language, by its code in either letter case; answers what is wrong.
template <class What> std::string withLanguage(std::string_view code, What what) {
    const std::vector<Locale> all = Locale::readList();
    const std::string wanted = uppered(code);
    if (std::ranges::find(all, wanted, &Locale::languageLocale) == all.end())
        return "the app has no language \"" + std::string(code) + "\"";
    what(wanted);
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
