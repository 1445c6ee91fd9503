// Fetches a content pack from a folder on the web instead of the delivery service. Beside the archive lies its
// manifest, "<name>.manifest", whose sixth line ends in the 32 digits of its version and whose eleventh in its size.
// Only the archive that was built with this app is kept and opened; one that was kept needs no network.
//
// Whether a request went well is told by GameAssetManager having the pack, and by AssetDeliveryError.
#pragma once

#include <string>

#include "base/Singleton.h"

namespace abacoro::startup {

class ContentPackDownloadController : public Singleton<ContentPackDownloadController> {
public:
    // `baseURL` ends where the name begins; empty stands for the address "packHost".
    Routine GetOrDownloadContentPackFromWeb(std::string assetName, std::string baseURL = "");
    // Opens the version that was fetched last. False if there is none, or it has been damaged since.
    static bool GetContentPackFromCache(const std::string& assetName);
    // The digits of that version; empty if there is none.
    static std::string IsContentPackExistsInCached(const std::string& bundleName);

private:
    Routine fetch(std::string assetName, std::string url);
};

} // namespace abacoro::startup
