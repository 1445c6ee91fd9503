#include "data/ShopController.h"

#include "base/App.h"
#include "data/Addresses.h"
#include "data/Counters.h"
#include "stage/base/Reading.h"
#include "stage/device/Device.h"

namespace abacoro {
namespace {

const Registered<ScenePart> part{manager<ShopController>(ScenePlace::PlayerData + 50, "ShopController")};

} // namespace

void ShopController::created() {
    Singleton::created();
    detectedCountryCode = uppered(Device::fact("country"));
    IsValidCountryForShop = detectedCountryCode == "US" || Device::isOn("keyboard");
    CurrentAppLaunchForShop = countUp("CurrentLaunchCountForShop");
}

void ShopController::OpenExternalURL(const std::string& url, const std::string& packageName) {
    const auto answered = [](bool taken) {
        if (!taken) OnLinkRefused.raise();
    };
    Device::openLink(url, {Instance(), answered}, Device::isInstalled(packageName) ? packageName : "");
}

std::string ShopController::getUrlByID(int id) { return id >= 0 && id < Items ? address("shopItems") : ""; }
std::string ShopController::ShopURL() { return address("shop"); }
int ShopController::ShopCount() { return countUp("ShopOpenCount"); }

} // namespace abacoro
