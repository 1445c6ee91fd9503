#include "parents/panel/Prompts.h"

#include "data/Counters.h"
#include "data/ShopController.h"
#include "stage/device/Storage.h"

namespace abacoro::parents {
namespace {
constexpr int TotalTimeShowShopCount = 2, LaunchesBetweenBanners = 10;

bool isStoreReviewDue() { return Storage::getInt("ShouldShowNativeReview") == 1; }
} // namespace

Rating ratingDue() {
    const bool isDone = Storage::getInt("IsReviewFlowCompleted") == 1;
    if (!isDone && isStoreReviewDue()) return Rating::InStore;
    if (isDone && ShopController::detectedCountryCode != "IN") return Rating::None;
    const bool isItsTurn =
        Storage::getInt("SettingPanelLaunchCount") == Storage::getInt("NextAutoStarPopUpLaunchCount", 2);
    return isItsTurn ? Rating::Stars : Rating::None;
}

bool areStarsPending() { return Storage::getInt("IsDisplayAutoLaunchStarRating") == 1 && !isStoreReviewDue(); }

std::string shopBannerDue() {
    if (ShopController::CurrentAppLaunchForShop < Storage::getInt("NextDisplayShopCount", 2)) return {};
    if (Storage::getInt("ShopShownCount", 1) > TotalTimeShowShopCount) return {};
    return Storage::getInt("RandomShopCount") % 2 == 1 ? "ShopScreenBanner2" : "ShopScreenBanner1";
}

void countShopBanner() {
    Storage::set("NextDisplayShopCount", ShopController::CurrentAppLaunchForShop + LaunchesBetweenBanners);
    Storage::set("ShopShownCount", Storage::getInt("ShopShownCount", 1) + 1);
    countUp("RandomShopCount");
}

} // namespace abacoro::parents
