#include "rewards/certificates/CertificatePictures.h"

#include <algorithm>
#include <sstream>
#include <vector>

#include "base/App.h"
#include "base/ExtentionMenthods.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/packs/InternetConnectionController.h"
#include "data/CertificatesManager.h"
#include "stage/device/Storage.h"

namespace abacoro::rewards {
namespace {

const Registered<ScenePart> part{manager<CertificatePictures>(ScenePlace::Packs + 20, "CertificatePictures")};

constexpr const char* Pack = "certificates_all";
constexpr int FirstInPack = 3, LastInPack = 8;
constexpr float RestoreAfter = 1.5f;

// The certificates that were ever fetched on this device, behind a "1" that is always there: "1,5,3".
constexpr const char* Fetched = "CertificateBundleDownloadDataDetails";

std::vector<std::string> entriesOf(const std::string& list) {
    std::vector<std::string> entries;
    std::istringstream text(list);
    for (std::string entry; std::getline(text, entry, ',');)
        if (std::ranges::find(entries, entry) == entries.end()) entries.push_back(entry);
    return entries;
}

void noteAsFetched(int id) {
    std::string list;
    for (const std::string& entry : entriesOf(Storage::getText(Fetched, "1") + "," + std::to_string(id)))
        list += (list.empty() ? "" : ",") + entry;
    Storage::set(Fetched, list);
}

bool hasPack() { return GameAssetManager::GetContentPackForName(Pack); }

} // namespace

bool CertificatePictures::isCertificateBundleDownloaded(int id) {
    return id < FirstInPack || id > LastInPack || hasPack();
}

std::string CertificatePictures::getSpriteFromDownloadAsset(int id) {
    const Certificates* certificate = CertificatesManager::definitionOf(id);
    if (!certificate || !isCertificateBundleDownloaded(id)) return {};
    return "Texture/Certificates/" + std::string(certificate->contentPackName);
}

Routine CertificatePictures::DownloadAssetFromServer(int id, bool isFromPatch) {
    if (!hasPack()) {
        AssetDeliveryController& delivery = AssetDeliveryController::Instance();
        downloading_.insert(id);
        delivery.downloadingProgress = 0;
        delivery.SetAssetPackForDownload(Pack);
        co_await delivery.FetchAssetPack(Pack);
        downloading_.erase(id);
    }
    if (hasPack()) noteAsFetched(id);
    if (!isFromPatch) OnCertificateDownloadCompleted.raise(id, hasPack());
}

// A grown-up has agreed to the pack before, and it has gone from the device: it comes back unasked.
Routine CertificatePictures::restore() {
    const std::vector<std::string> fetched = entriesOf(Storage::getText(Fetched, "1"));
    co_await seconds(RestoreAfter);
    if (fetched.size() < 2 || hasPack() || !InternetConnectionController::IsInternetAvailable()) co_return;
    co_await DownloadAssetFromServer(ExtentionMenthods::TryParseInt(fetched[1], FirstInPack), true);
}

} // namespace abacoro::rewards
