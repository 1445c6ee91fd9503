// The maker's other apps: which there are, which of them are on this device, and the way to each.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Singleton.h"

namespace abacoro::outreach {

// The table is "DataFiles/OtherApps.xml", without the apps that have no address. The device is asked once a launch what
// is installed.
class SpotAdsController : public Singleton<SpotAdsController> {
public:
    struct SpotAdsClass {
        std::string ApplicationName, GooglePackageName;
        bool isForParents = false;
        bool isApplicationInstall = false;
    };
    std::vector<SpotAdsClass> lstSpotAdsDisplay;

    static bool offersForChildren();
    static bool offersForParents();

    // Of two rows with one name the first counts. A name that no row has is logged, and opens nothing.
    bool isApplicationInstall(std::string_view ApplicationName) const;
    void OpenApplicationInDevice(std::string_view ApplicationName);

    // Fetches the pack with their banners, unless it is there or on its way, or there is no network.
    void RequestForDownloadBannerBundle();
    static bool hasBanners();

protected:
    void created() override;

private:
    const SpotAdsClass* row(std::string_view name) const;
    void onPlayButton(const SpotAdsClass& app);
    static void OpenStore(const SpotAdsClass& app);
    Routine fetchBanners();

    bool isRequestedForDownloadBanner = false;
};

// Names the node after the app, and gives the app's picture to its child "icon" and its name to the child "name".
void showApp(Node& tile, const std::string& app);
// The id of a few words on what the app is about.
inline std::string aboutApp(const std::string& app) { return "txt_App_" + app; }

} // namespace abacoro::outreach
