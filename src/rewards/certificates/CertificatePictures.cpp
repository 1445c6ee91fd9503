#include "rewards/certificates/CertificatePictures.h"

#include "base/App.h"
#include "data/CertificatesManager.h"
#include "rewards/AskedPack.h"

namespace abacoro::rewards {
namespace {

const Registered<ScenePart> part{manager<CertificatePictures>(ScenePlace::Packs + 20, "CertificatePictures")};

constexpr AskedPack Pack{"certificates_all", "CertificateBundleDownloadDataDetails"};
constexpr int FirstInPack = 3, LastInPack = 8;

} // namespace

bool CertificatePictures::isCertificateBundleDownloaded(int id) {
    return id < FirstInPack || id > LastInPack || Pack.content();
}

std::string CertificatePictures::getSpriteFromDownloadAsset(int id) {
    const Certificates* certificate = CertificatesManager::definitionOf(id);
    if (!certificate || !isCertificateBundleDownloaded(id)) return {};
    return "Texture/Certificates/" + std::string(certificate->contentPackName);
}

void CertificatePictures::started() { start(Pack.restore()); }

Routine CertificatePictures::DownloadAssetFromServer(int id) {
    downloading_.insert(id);
    co_await Pack.fetchFor(id);
    downloading_.erase(id);
    OnCertificateDownloadCompleted.raise(id, Pack.content() != nullptr);
}

} // namespace abacoro::rewards
