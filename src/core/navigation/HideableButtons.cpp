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
    return hasTab && !Device::isOn("car");
}

bool hasRoomButton() {
    return StackManager::hasScreen("TovikRoomRewamp") ||
           !Delivery::shipped(AssetDeliveryController::TovikRoomRevampBundle).empty();
}

} // namespace abacoro
