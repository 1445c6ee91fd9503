// The robot's two ways to another language.
#include "content/ArabicLanguageController.h"
#include "content/AssetDeliveryController.h"
#include "content/Locale.h"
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
                         AssetDeliveryController::Instance().ChooseLanguage(std::string(code));
                         return unknown(code);
                     }};

const Probe beginIn{"begin-in", [](std::string_view code) {
                        AssetDeliveryController::RememberLanguage(std::string(code));
                        Storage::set("isGameplayLocalize", "True");
                        return unknown(code);
                    }};

} // namespace
} // namespace abacoro
