// The packs of games, house and garden. They do not wait in the queue: each is fetched by itself, side by side.
#include "content/packs/AssetDeliveryController.h"
#include "content/packs/InternetConnectionController.h"
#include "data/ConstantData.h"
#include "data/Keys.h"
#include "stage/device/Delivery.h"

namespace abacoro {
namespace {
constexpr float StartsAfter = 0.1f;
constexpr float RingSeconds = 1; // the ring on a game's button is seen, however fast the pack comes
constexpr float HouseSeconds = 0.5f;
} // namespace

// What is on the device is open by now. The rest is fetched unasked, where there is a network and room for it.
Routine AssetDeliveryController::fetchMissingPacks() {
    co_await realSeconds(StartsAfter);
    if (!InternetConnectionController::IsInternetAvailable()) co_return;
    const auto isMissing = [](const std::string& pack) { return !isOpen(pack) && Delivery::offers(pack); };
    if (isMissing(TovikRoomRevampBundle)) start(LoadTovikRoomRevampBundle());
    if (ConstantData::ISRunningLowMemory()) co_return;
    if (isMissing(TovikGardenBundle)) start(LoadTovikGardenBundle());
    for (const char* pack : GameAssetManager::ModePacks)
        if (isMissing(pack)) start(LoadModeBundle(pack, false));
}

// Counts as being fetched until so many seconds after its end, whatever that was.
Routine AssetDeliveryController::fetchDirectly(std::string pack, float lingers) {
    fetching_.insert(pack);
    OnFetchingChanged.raise();
    co_await fetchPack(pack, {.leastProgress = 0.01f});
    co_await seconds(lingers);
    fetching_.erase(pack);
    OnFetchingChanged.raise();
}

Routine AssetDeliveryController::LoadModeBundle(std::string pack, bool isButtonClick) {
    if (isFetching(pack)) co_return;
    co_await fetchDirectly(pack, RingSeconds);
    if (isButtonClick && !isOpen(pack)) OnTappedModeFailed.raise();
}

Routine AssetDeliveryController::LoadTovikGardenBundle() {
    if (isOpen(TovikGardenBundle) || isFetching(TovikGardenBundle)) co_return;
    co_await fetchDirectly(TovikGardenBundle, 0);
    OnTovikGardenBundleDownload.raise(isOpen(TovikGardenBundle));
}

// The settings show the house as still to be fetched until this key is set.
void AssetDeliveryController::noteHouse() {
    if (isOpen(TovikRoomRevampBundle)) Storage::set(keys::HouseFetched, 1);
}

Routine AssetDeliveryController::LoadTovikRoomRevampBundle() {
    if (isOpen(TovikRoomRevampBundle) || isFetching(TovikRoomRevampBundle)) co_return;
    co_await fetchDirectly(TovikRoomRevampBundle, HouseSeconds);
    noteHouse();
    OnTovikRoomRevampBundleDownload.raise(isOpen(TovikRoomRevampBundle));
}

} // namespace abacoro
