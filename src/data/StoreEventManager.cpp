#include "data/StoreEventManager.h"

#include <string_view>

#include "base/App.h"
#include "base/Lists.h"
#include "data/Keys.h"
#include "stage/device/Device.h"
#include "stage/device/Links.h"

namespace abacoro {
namespace {

// In the main scene, after the player data: a first launch would mark the shopping game as seen again.
const Registered<ScenePart> part{manager<StoreEventManager>(ScenePlace::PlayerData + 60, "StoreEventManager")};

constexpr std::string_view Events[]{
    "newcertificates", "newstickers", "mothersday", "newstamps", "gardenroom", "newtoys", "crossmathmode",
    "fishingmode", "funsnowmode", "billingmode", "tovikroomactivity", "springtheme", "eastertheme", "carmode",
    "dualplayermode", "cardpayment", "toviknewactivity", "environmentday", "chocolateday", "additup", "mirelgarden",
    "backtoschool", "additionpuzzle", "autumntheme", "wordproblems", "halloween", "carryforwardsum",
    "wordproblemsubtract", "additionpyramid", "objectpuzzle", "subtractwithborrow", "numbersum",
    // As the home screen's catalogue calls three of its games.
    "additupmode", "sudokumode", "addsubufomode"};
constexpr std::string_view OfShopping[]{"billingmode", "cardpayment", "chocolateday"};

std::string_view eventOf(std::string_view url) {
    const std::size_t sign = url.find('=');
    if (sign == url.npos) return {};
    url.remove_prefix(sign + 1);
    return url.substr(0, url.find('='));
}

} // namespace

void StoreEventManager::onDeepLinkActivated(const std::string& url) {
    Device::note("reached by " + url);
    const std::string_view event = eventOf(url);
    if (!has(Events, event)) return;
    if (has(OfShopping, event)) Storage::set(keys::ShoppingSeen, 0);
    myEventName = event == "additup" ? "additupmode" : event;
}

void StoreEventManager::takeLinks() {
    while (const auto link = Links::take()) onDeepLinkActivated(*link);
}

} // namespace abacoro
