#include "startup/spare/ContentPackDownloadController.h"

#include <memory>
#include <regex>
#include <sstream>

#include "content/packs/AssetDeliveryController.h"
#include "content/packs/InternetConnectionController.h"
#include "core/navigation/StackManager.h"
#include "data/Addresses.h"
#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/device/Download.h"
#include "stage/device/Storage.h"

namespace abacoro::startup {
namespace {

constexpr float StallSeconds = 20;
constexpr const char* OfflineNotice = "NoInternetConnectionErrorPopup";
constexpr std::size_t HashLine = 5, SizeLine = 10;

struct Manifest {
    std::string hash;
    std::size_t size = 0;
};

std::optional<Manifest> manifestFrom(const std::string& text) {
    std::vector<std::string> lines;
    std::istringstream stream(text);
    for (std::string line; std::getline(stream, line);) lines.push_back(line.substr(0, 200));
    std::smatch hash, size;
    if (text.find("ManifestFileVersion") == text.npos || lines.size() <= SizeLine ||
        !std::regex_match(lines[HashLine], hash, std::regex(R"([^:]*:\s*([0-9a-fA-F]{32})\s*(:.*)?)")) ||
        !std::regex_match(lines[SizeLine], size, std::regex(R"([^:]*:\s*(\d{1,12})\s*(:.*)?)")))
        return {};
    return Manifest{lowered(hash.str(1)), std::stoull(size.str(1))};
}

// A name becomes a part of an address and of a file's name.
bool isPlain(const std::string& name) { return std::regex_match(name, std::regex(R"([\w-]{1,64})")); }
std::string documentOf(const std::string& name) { return name + ".bundle"; }
std::string fileOf(const std::string& name) { return Storage::folder() + "/" + documentOf(name); }

} // namespace

std::string ContentPackDownloadController::IsContentPackExistsInCached(const std::string& bundleName) {
    const bool isThere = isPlain(bundleName) && Storage::hasDocument(documentOf(bundleName));
    return isThere ? Storage::getText(bundleName + "_hash") : "";
}

bool ContentPackDownloadController::GetContentPackFromCache(const std::string& assetName) {
    if (IsContentPackExistsInCached(assetName).empty()) return false;
    if (GameAssetManager::AddContentPack(assetName, fileOf(assetName))) return true;
    Storage::removeDocument(documentOf(assetName));
    Storage::remove(assetName + "_hash");
    return false;
}

Routine ContentPackDownloadController::GetOrDownloadContentPackFromWeb(std::string assetName, std::string baseURL) {
    if (baseURL.empty()) baseURL = address("packHost") + "/";
    if (!isPlain(assetName))
        log(assetName + " is no name of a content pack");
    else if (!GetContentPackFromCache(assetName) && InternetConnectionController::IsInternetAvailable())
        co_await fetch(assetName, baseURL + assetName);
    AssetDeliveryController::Instance().AssetDeliveryError = !GameAssetManager::GetContentPackForName(assetName);
}

Routine ContentPackDownloadController::fetch(std::string assetName, std::string url) {
    float& percent = AssetDeliveryController::Instance().downloadingProgress;
    percent = 0;
    Storage::set("DownloadingProgress", "Menifest");
    const auto answer = std::make_shared<std::optional<Device::Answer>>(); // may come after this routine has ended
    Device::request(*this, url + ".manifest", {}, [answer](Device::Answer given) { *answer = std::move(given); });
    co_await until([&] { return answer->has_value(); });
    const std::optional<Manifest> manifest = manifestFrom((*answer)->text);
    if (!(*answer)->ok() || !manifest) co_return log("the content pack " + assetName + " has no usable manifest");

    Storage::set("DownloadingProgress", "Bundle");
    StackManager& screens = StackManager::Instance();
    Download archive(url, documentOf(assetName));
    for (float stalled = 0; archive.step() == Download::State::Running; stalled += world().clock.frame) {
        if (!InternetConnectionController::IsInternetAvailable()) {
            if (!screens.isOnStack(OfflineNotice)) screens.SpawnUIScreen(OfflineNotice);
            co_return;
        }
        if (archive.progress() * 100 > percent) stalled = 0;
        if (stalled >= StallSeconds) {
            log("the content pack " + assetName + " does not arrive");
            break;
        }
        percent = archive.progress() * 100;
        co_await nextFrame();
    }
    if (archive.step() != Download::State::Done) co_return screens.CommonPopUp();
    percent = 100;
    if (readFile(fileOf(assetName)).value_or("").size() != manifest->size) {
        Storage::removeDocument(documentOf(assetName));
        co_return log("the content pack " + assetName + " is not as large as its manifest says");
    }
    Storage::set(assetName + "_hash", manifest->hash);
    if (GetContentPackFromCache(assetName) && screens.GetPeekScreenName() == OfflineNotice)
        screens.OnBackButtonPressed(true);
}

} // namespace abacoro::startup
