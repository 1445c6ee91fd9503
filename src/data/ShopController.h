// What the app knows of the maker's shop, and the way out for every link. Nothing is bought inside the app.
#pragma once

#include <string>

#include "base/Singleton.h"
#include "stage/scene/Event.h"

namespace abacoro {

// Counts the launches, by which the shop's badge and banners go. The links are empty as the app is shipped.
class ShopController : public Singleton<ShopController> {
public:
    // To the browser or the store. What is no web, store or mail address is refused. A link with the package of an app
    // is meant for that, if it is installed.
    static void OpenExternalURL(const std::string& url, const std::string& packageName = {});
    static inline Event<> OnLinkRefused; // also where the device has no program for it

    static constexpr int Items = 6;
    static std::string getUrlByID(int id); // from 0; empty for an item that there is not
    static std::string ShopURL();
    // A shop page has been opened, for the so-manieth time.
    static int ShopCount();

    // These hold for the whole launch.
    static inline std::string detectedCountryCode; // in capitals
    static inline bool IsValidCountryForShop = false;
    static inline int CurrentAppLaunchForShop = 0;
    static bool isOffered() { return IsValidCountryForShop && !ShopURL().empty(); }

protected:
    void created() override;
};

} // namespace abacoro
