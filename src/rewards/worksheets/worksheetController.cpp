#include "rewards/worksheets/worksheetController.h"

#include <algorithm>
#include <sstream>
#include <vector>

#include "base/App.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/packs/InternetConnectionController.h"
#include "stage/device/Storage.h"

namespace abacoro::rewards {
namespace {

const Registered<ScenePart> part{manager<worksheetController>(ScenePlace::GrownUps + 60, "worksheetController")};

constexpr const char *Pack = "worksheet_all", *ListKey = "WorksheetBundleDownloadDataDetails";
constexpr float RestoreAfter = 1.5f;

const ContentPack* pack() { return GameAssetManager::GetContentPackForName(Pack); }

// The numbers that were asked for on this device, each once, in the order of asking.
std::vector<std::string> lstManuallyDownloaded(const std::string& added = "") {
    std::vector<std::string> ids;
    std::istringstream stored(Storage::getText(ListKey, "1") + "," + added);
    for (std::string id; std::getline(stored, id, ',');)
        if (!id.empty() && std::ranges::count(ids, id) == 0) ids.push_back(id);
    return ids;
}

void remember(int id) {
    std::string list;
    for (const std::string& one : lstManuallyDownloaded(std::to_string(id))) list += (list.empty() ? "" : ",") + one;
    Storage::set(ListKey, list);
}

} // namespace

bool worksheetController::isWorksheetBundleDownloaded(int id) const {
    return id == freeWorksheetNumber || (pack() && std::ranges::count(lstManuallyDownloaded(), std::to_string(id)) > 0);
}

std::string worksheetController::getSpriteFromDownloadAsset(int id) {
    if (id == freeWorksheetNumber) return "Texture/Worksheets/worksheet_1";
    const std::string file = pack() ? pack()->path("worksheet_" + std::to_string(id) + ".png") : "";
    return file.substr(0, file.rfind('.'));
}

std::string worksheetController::preview(int id) { return "Texture/Worksheets/preview_" + std::to_string(id); }

void worksheetController::DownloadAssetFromServer(int id) {
    if (!downloading_) start(download(id));
}

Routine worksheetController::download(int id) {
    if (!pack()) {
        AssetDeliveryController& delivery = AssetDeliveryController::Instance();
        downloading_ = id;
        delivery.SetAssetPackForDownload(Pack);
        OnChanged.raise();
        co_await delivery.FetchAssetPack(Pack);
        downloading_.reset();
    }
    if (pack()) remember(id);
    OnChanged.raise();
    OnWorksheetDownloadCompleted.raise(id, pack() != nullptr);
}

// A pack that was asked for once and has gone from the device comes again, without a word.
Routine worksheetController::restore() {
    co_await seconds(RestoreAfter);
    if (pack() || lstManuallyDownloaded().size() < 2 || !InternetConnectionController::IsInternetAvailable()) co_return;
    co_await AssetDeliveryController::Instance().FetchAssetPack(Pack);
    OnChanged.raise();
}

} // namespace abacoro::rewards
