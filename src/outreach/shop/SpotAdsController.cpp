#include "outreach/shop/SpotAdsController.h"

#include <algorithm>

#include "base/App.h"
#include "content/locale/LocalizationExtention.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/packs/InternetConnectionController.h"
#include "data/Addresses.h"
#include "data/ShopController.h"
#include "data/XMLParser.h"
#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/device/Device.h"
#include "stage/widgets/Picture.h"

namespace abacoro::outreach {
namespace {
const std::string Store = "market://details?id=", Referrer = "&referrer=utm_source%3Dapp%26utm_campaign%3Dabacoro";

std::string packageOf(const std::string& app) {
    const std::string page = address("app" + app), key = "id=";
    const std::size_t found = page.find(key);
    if (found == page.npos) {
        if (!page.empty()) log("The address \"app" + app + "\" names no package behind \"id=\"");
        return {};
    }
    const std::string rest = page.substr(found + key.size());
    return rest.substr(0, rest.find('&'));
}

const Registered<ScenePart> part{manager<SpotAdsController>(ScenePlace::PlayerData + 51, "SpotAdsController")};
} // namespace

void SpotAdsController::created() {
    Singleton::created();
    const XmlDocument table = XMLParser::ParseXML("DataFiles/OtherApps", XMLParser::FileLocation::ApplicationResource);
    if (!table) return;
    for (const pugi::xml_node app : table->document_element().children("app")) {
        const std::string name = app.attribute("name").value(), package = packageOf(name);
        if (package.empty()) continue;
        const bool isForParents = app.attribute("for").value() == std::string_view("parents");
        lstSpotAdsDisplay.push_back({name, package, isForParents, Device::isInstalled(package)});
    }
}

bool SpotAdsController::offersForChildren() {
    return !std::ranges::all_of(Instance().lstSpotAdsDisplay, &SpotAdsClass::isForParents);
}

bool SpotAdsController::offersForParents() {
    return std::ranges::any_of(Instance().lstSpotAdsDisplay, &SpotAdsClass::isForParents);
}

const SpotAdsController::SpotAdsClass* SpotAdsController::row(std::string_view name) const {
    const auto found = std::ranges::find(lstSpotAdsDisplay, name, &SpotAdsClass::ApplicationName);
    if (found != lstSpotAdsDisplay.end()) return &*found;
    log("DataFiles/OtherApps.xml has no app \"" + std::string(name) + "\"");
    return nullptr;
}

bool SpotAdsController::isApplicationInstall(std::string_view ApplicationName) const {
    const SpotAdsClass* app = row(ApplicationName);
    return app && app->isApplicationInstall;
}

void SpotAdsController::OpenApplicationInDevice(std::string_view ApplicationName) {
    const SpotAdsClass* app = row(ApplicationName);
    if (!app) return;
    if (app->isApplicationInstall)
        onPlayButton(*app);
    else
        OpenStore(*app);
}

// An app that has been removed since the launch is to be had in the store again.
void SpotAdsController::onPlayButton(const SpotAdsClass& app) {
    if (!Device::isInstalled(app.GooglePackageName)) return OpenStore(app);
    const auto answered = [app](bool taken) {
        if (!taken) OpenStore(app);
    };
    Device::launch(app.GooglePackageName, {*this, answered});
}

void SpotAdsController::OpenStore(const SpotAdsClass& app) {
    ShopController::OpenExternalURL(Store + app.GooglePackageName + Referrer);
}

bool SpotAdsController::hasBanners() { return GameAssetManager::GetContentPackForName("moreappsbanner"); }

void SpotAdsController::RequestForDownloadBannerBundle() {
    if (hasBanners() || isRequestedForDownloadBanner || !InternetConnectionController::IsInternetAvailable()) return;
    start(fetchBanners());
}

Routine SpotAdsController::fetchBanners() {
    isRequestedForDownloadBanner = true;
    co_await AssetDeliveryController::Instance().LoadBannerBundle();
    isRequestedForDownloadBanner = false;
}

void showApp(Node& tile, const std::string& app) {
    tile.setName(app);
    tile.need<Picture>("icon").setImage("Texture/OtherApps/" + lowered(app));
    LocalizationExtention::setText(tile.need<Text>("name"), app);
}

} // namespace abacoro::outreach
