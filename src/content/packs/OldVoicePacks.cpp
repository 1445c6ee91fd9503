// Earlier versions had one voice pack for each language. A device that still names one of them changes over to the
// pack that speaks its language now.
#include <algorithm>

#include "content/packs/InternetConnectionController.h"
#include "content/packs/Voice.h"
#include "data/Keys.h"
#include "stage/base/Reading.h"
#include "stage/device/Delivery.h"

namespace abacoro {
namespace {

// Each was called like this, with "sound" behind it.
constexpr std::pair<std::string_view, const char*> OldPacks[] = {{"afrikaans", "AF"},
                                                                 {"arabic", "AR"},
                                                                 {"bengali", "BN"},
                                                                 {"bulgarian", "BG"},
                                                                 {"catalan", "CA"},
                                                                 {"chinesesimplified", "ZHSI"},
                                                                 {"chinesetraditional", "ZHTR"},
                                                                 {"croatian", "HR"},
                                                                 {"czech", "CS"},
                                                                 {"danish", "DA"},
                                                                 {"dutch", "NL"},
                                                                 {"finnish", "FI"},
                                                                 {"french", "FR"},
                                                                 {"german", "DE"},
                                                                 {"greek", "EL"},
                                                                 {"gujarati", "GU"},
                                                                 {"hindi", "HI"},
                                                                 {"hungarian", "HU"},
                                                                 {"indonesian", "IN"},
                                                                 {"italian", "IT"},
                                                                 {"japanese", "JA"},
                                                                 {"kannada", "KN"},
                                                                 {"korean", "KO"},
                                                                 {"lithuanian", "LT"},
                                                                 {"malayalam", "ML"},
                                                                 {"malay", "MS"},
                                                                 {"marathi", "MR"},
                                                                 {"nepali", "NE"},
                                                                 {"norwegian", "NO"},
                                                                 {"persian", "FA"},
                                                                 {"polish", "PL"},
                                                                 {"portguese", "PT"},
                                                                 {"punjabi", "PA"},
                                                                 {"romanian", "RO"},
                                                                 {"russian", "RU"},
                                                                 {"serbian", "SR"},
                                                                 {"slovak", "SK"},
                                                                 {"spanish", "ES"},
                                                                 {"swahili", "SW"},
                                                                 {"swedish", "SV"},
                                                                 {"tagalog", "FIL"},
                                                                 {"tamil", "TA"},
                                                                 {"telugu", "TE"},
                                                                 {"thai", "TH"},
                                                                 {"turkish", "TR"},
                                                                 {"ukrainian", "UK"},
                                                                 {"urdu", "UR"},
                                                                 {"vietnamese", "VI"}};

} // namespace

void Voice::changeOverFromOldVoice() {
    if (Storage::getText(keys::OldVoicesDone, "0") != "0") return;
    const std::string saved = lowered(Storage::getText(keys::VoicePack));
    const auto old =
        std::ranges::find_if(OldPacks, [&](const auto& pack) { return std::string(pack.first) + "sound" == saved; });
    if (old != std::end(OldPacks) && Storage::getText(keys::Language) != "EN") {
        const std::string pack = GetContentPackNameFromCountryCode(old->second);
        const bool canBeHad = !Delivery::stored(pack).empty() || InternetConnectionController::IsInternetAvailable();
        remember(canBeHad ? old->second : "EN");
    }
    Storage::set(keys::OldVoicesDone, "1");
}

} // namespace abacoro
