// The packs of games, house and garden. They do not wait in the queue: each is fetched by itself, side by side.
#include "content/packs/AssetDeliveryController.h"
#include "content/packs/InternetConnectionController.h"
#include "data/ConstantData.h"
#include "stage/base/Log.h"
#include "stage/device/Delivery.h"
#include "stage/device/Storage.h"

namespace abacoro {
namespace {
constexpr float StartsAfter = 0.1f;
// A fetch that has not got so far after so long is given up; one that has may take as long as it likes.
constexpr float LeastProgress = 0.01f, LOAD_CONTENT_PACK_ROUTINE_TIMEOUT = 8;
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

Routine AssetDeliveryController::LoadContentPackRoutine(std::string pack) {
    using enum PackFetch::State;
    PackFetch fetch(pack);
    for (float waited = 0; fetch.state != Stored; co_await nextFrame()) {
        fetch.step(world().clock.frame);
        if (fetch.state == Failed) co_return;
        if (fetch.state == WaitingForWifi) {
            MobileDataQuestion question;
            for (; question.answer == MobileDataQuestion::Answer::Open; co_await nextFrame())
                question.step(world().clock.frame);
            if (question.answer == MobileDataQuestion::Answer::No) co_return;
            fetch.useMobileData();
        }
        waited += world().clock.frame;
        if (waited > LOAD_CONTENT_PACK_ROUTINE_TIMEOUT && fetch.progress < LeastProgress) {
            log("Pack timeout reached:" + pack);
            co_return;
        }
    }
    GameAssetManager::OpenStoredPack(pack);
}

// Counts as being fetched until so many seconds after its end, whatever that was.
Routine AssetDeliveryController::fetchDirectly(std::string pack, float lingers) {
    fetching_.insert(pack);
    OnFetchingChanged.raise();
    if (!isOpen(pack)) co_await LoadContentPackRoutine(pack);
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
    constexpr const char* HasCome = "isNewTovikRoomAvilable";
    if (isOpen(TovikRoomRevampBundle) && Storage::getInt(HasCome) == 0) Storage::set(HasCome, 1);
}

Routine AssetDeliveryController::LoadTovikRoomRevampBundle() {
    if (isOpen(TovikRoomRevampBundle) || isFetching(TovikRoomRevampBundle)) co_return;
    co_await fetchDirectly(TovikRoomRevampBundle, HouseSeconds);
    noteHouse();
    OnTovikRoomRevampBundleDownload.raise(isOpen(TovikRoomRevampBundle));
}

} // namespace abacoro
