// The ten worksheets, and which of them this device has. The first comes with the app. The others share one content
// pack, but each counts as downloaded only once a grown-up has asked for it.
#pragma once

#include <optional>
#include <string>

#include "base/Singleton.h"
#include "stage/scene/Event.h"

namespace abacoro::rewards {

class worksheetController : public Singleton<worksheetController> {
public:
    static constexpr int freeWorksheetNumber = 1;

    static bool hasPack();
    bool isWorksheetBundleDownloaded(int id) const;
    bool isWorksheetBundleDownloading(int id) const { return downloading_ == id; }
    bool isDownloading() const { return downloading_.has_value(); }

    // What a Picture shows it by, sharp enough for paper; empty without the pack.
    static std::string getSpriteFromDownloadAsset(int id);
    // A small one, which is always there.
    static std::string preview(int id);

    // One at a time. It goes on when the screen that asked is closed, and ends at once if the pack is there.
    void DownloadAssetFromServer(int id);
    static inline Event<int, bool> OnWorksheetDownloadCompleted; // which, and whether it has come
    static inline Event<> OnChanged;                             // any of the answers above

    int currentlyZoomWorksheet = freeWorksheetNumber;

protected:
    void started() override { start(restore()); }

private:
    Routine download(int id);
    Routine restore();
    std::optional<int> downloading_;
};

} // namespace abacoro::rewards
