#include "core/sharing/NativeReview_Manager.h"

#include "base/App.h"
#include "content/packs/InternetConnectionController.h"
#include "core/navigation/StackManager.h"
#include "core/sharing/NativeShareController.h"
#include "data/Addresses.h"
#include "data/Counters.h"
#include "data/GameDataManager.h"
#include "data/Keys.h"
#include "data/ShopController.h"
#include "stage/device/Device.h"

namespace abacoro {
namespace {

const Registered<ScenePart> part{manager<NativeReview_Manager>(ScenePlace::GrownUps + 20, "NativeReview_Manager")};

constexpr float FirstRequestAfter = 2, LaunchAfter = 0.1f;
constexpr int NearerBy = 5;
constexpr const char* RateScreen = "RateForGame";

void complete() { Storage::set(keys::ReviewOver, 1); }

} // namespace

void NativeReview_Manager::created() {
    Singleton::created();
    NativeShareController::OnSharedOrPrinted.subscribe(*this, [] { CheckForShareorther(); });
    call("requestreview", FirstRequestAfter, [this] {
        if (isWanted()) RequestReviewFlow();
    });
}

bool NativeReview_Manager::isOffered() {
    return GameDataManager::Instance().IsRateUsFlowEnable() && !address("storePage").empty();
}

void NativeReview_Manager::want() { Storage::set("ShouldShowNativeReview", 1); }
bool NativeReview_Manager::isWanted() { return Storage::getInt("ShouldShowNativeReview") == 1; }
bool NativeReview_Manager::IsReviewFlowCompleted() { return Storage::getInt(keys::ReviewOver) == 1; }

void NativeReview_Manager::OpenRateUS() {
    Storage::set(keys::StorePageOpened, 1);
    complete();
    ShopController::OpenExternalURL(address("storePage"));
}

void NativeReview_Manager::RequestReviewFlow() {
    if (isOffered() && InternetConnectionController::IsInternetAvailable() && !IsReviewFlowCompleted())
        isRequestSuccess = Device::isOn("reviews");
}

void NativeReview_Manager::DisplayReviewConditions(float delay, bool isFromButtonClick) {
    if (!isOffered()) return;
    if (!isRequestSuccess) RequestReviewFlow();
    if (!isFromButtonClick && (!isWanted() || IsReviewFlowCompleted())) return;
    if (ShopController::detectedCountryCode != "IN") {
        stop("ShowNativeReview");
        start("ShowNativeReview", ShowNativeReview(delay, isFromButtonClick));
    } else if (isFromButtonClick) {
        OpenRateUS();
    } else {
        complete();
        StackManager& stack = StackManager::Instance();
        if (!stack.isOnStack(RateScreen)) stack.SpawnUIScreen(RateScreen);
    }
}

Routine NativeReview_Manager::ShowNativeReview(float delay, bool isFromButtonClick) {
    co_await seconds(delay);
    if (!isWanted()) co_return;
    if (isFromButtonClick) {
        OpenRateUS();
    } else if (isRequestSuccess) {
        complete();
        start(LaunchReviewFlow());
    }
}

Routine NativeReview_Manager::LaunchReviewFlow() {
    co_await seconds(LaunchAfter);
    Device::showReviewSheet();
    Storage::set("ShouldShowNativeReview", 0);
    isRequestSuccess = false;
}

void NativeReview_Manager::CheckForShareorther() {
    const int next = Storage::getInt(keys::StarsAtOpening);
    if (next <= 0 || Storage::getInt("sharecall") != 0) return;
    Storage::set("sharecall", 1);
    Storage::set(keys::StarsAtOpening, std::max(launches(), next - NearerBy));
}

} // namespace abacoro
