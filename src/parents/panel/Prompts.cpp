#include "parents/panel/Prompts.h"

#include "core/sharing/NativeReview_Manager.h"
#include "data/Counters.h"
#include "data/Keys.h"
#include "data/ShopController.h"

namespace abacoro::parents {
namespace {
constexpr int TotalTimeShowShopCount = 2, LaunchesBetweenBanners = 10;
constexpr const char* StarsPending = "IsDisplayAutoLaunchStarRating"; // device key
} // namespace

Rating ratingDue() {
    const bool isDone = NativeReview_Manager::IsReviewFlowCompleted();
    if (!isDone && NativeReview_Manager::isWanted()) return Rating::InStore;
    if (isDone && ShopController::detectedCountryCode != "IN") return Rating::None;
    const bool isItsTurn = Storage::getInt(keys::PanelOpenings) == Storage::getInt(keys::StarsAtOpening, 2);
    return isItsTurn ? Rating::Stars : Rating::None;
}

bool areStarsPending() { return Storage::getInt(StarsPending) == 1 && !NativeReview_Manager::isWanted(); }
void endPendingStars() { Storage::set(StarsPending, 0); }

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
