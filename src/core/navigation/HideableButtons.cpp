#include "core/navigation/HideableButtons.h"

#include "content/packs/AssetDeliveryController.h"
#include "core/navigation/StackManager.h"
#include "data/Addresses.h"
#include "data/ShopController.h"
#include "stage/device/Delivery.h"
#include "stage/device/Device.h"

namespace abacoro {

bool hasShopButton() {
    const bool hasTab = ShopController::isOffered() || hasAddressOfKind("app") || !address("videoChannel").empty();
    return StackManager::hasScreen("ShopPopUp") && hasTab && !Device::isOn("car");
}

bool hasStoryButton() { return StackManager::hasScreen("ForParents"); }

bool hasRoomButton() {
    return StackManager::hasScreen("TovikRoomRewamp") ||
           !Delivery::shipped(AssetDeliveryController::TovikRoomRevampBundle).empty();
}

} // namespace abacoro
