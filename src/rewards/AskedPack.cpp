#include "rewards/AskedPack.h"

#include <algorithm>
#include <vector>

#include "base/Lists.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/packs/InternetConnectionController.h"
#include "stage/device/Storage.h"

namespace abacoro::rewards {
namespace {

constexpr float RestoreAfter = 1.5f;

std::vector<std::string> idsUnder(const char* key, const std::string& added = "") {
    std::vector<std::string> ids;
    for (const std::string& id : split(Storage::getText(key, "1") + "," + added, ','))
        if (!id.empty() && !has(ids, id)) ids.push_back(id);
    return ids;
}

void remember(const char* key, int id) {
    std::string list;
    for (const std::string& one : idsUnder(key, std::to_string(id))) list += (list.empty() ? "" : ",") + one;
    Storage::set(key, list);
}

} // namespace

bool AskedPack::wasAskedFor(int id) const { return std::ranges::count(idsUnder(key), std::to_string(id)) > 0; }

Routine AskedPack::fetchFor(int id) const {
    if (!content()) {
        AssetDeliveryController::Instance().SetAssetPackForDownload(name);
        co_await AssetDeliveryController::Instance().FetchAssetPack(name);
    }
    if (content()) remember(key, id);
}

Routine AskedPack::restore() const {
    co_await seconds(RestoreAfter);
    if (content() || idsUnder(key).size() < 2 || !InternetConnectionController::IsInternetAvailable()) co_return;
    co_await AssetDeliveryController::Instance().FetchAssetPack(name);
}

} // namespace abacoro::rewards
