#include "core/navigation/HideableButtons.h"

#include "data/Addresses.h"
#include "data/ShopController.h"
#include "stage/device/Device.h"

namespace abacoro {

bool hasShopButton() {
    const bool hasTab = ShopController::isOffered() || hasAddressOfKind("app") || !address("videoChannel").empty();
    return hasTab && !Device::isOn("car");
}

} // namespace abacoro
