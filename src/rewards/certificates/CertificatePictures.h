// Which certificates have their picture on the device. Six of them come in a content pack, all at once; a download
// goes on when the screen that asked for it has closed.
#pragma once

#include <set>
#include <string>

#include "base/Singleton.h"
#include "stage/scene/Event.h"

namespace abacoro::rewards {

class CertificatePictures : public Singleton<CertificatePictures> {
public:
    // The first two: their notice leads straight to the full view.
    static bool checkCertificateFree(int id) { return id == 1 || id == 2; }
    static bool isCertificateBundleDownloaded(int id);
    bool isCertificateBundleDownloading(int id) const { return downloading_.contains(id); }
    // What a Picture shows it by; empty while it is not there.
    static std::string getSpriteFromDownloadAsset(int id);

    void download(int id) { start(DownloadAssetFromServer(id)); }
    static inline Event<int, bool> OnCertificateDownloadCompleted; // which one was asked for, and whether it has come

protected:
    void started() override;

private:
    Routine DownloadAssetFromServer(int id);

    std::set<int> downloading_;
};

} // namespace abacoro::rewards
