// A short buzz under the finger, on devices that can.
#pragma once

#include "base/Stage.h"
#include "stage/device/Device.h"

namespace abacoro {

struct VibationController {
    static constexpr int vibrateTime = 70, DevicesOwnTime = 500; // milliseconds

    // A device that is driven by a keyboard knows only its own length.
    static void Vibrate() { Device::vibrate(Device::isOn("keyboard") ? DevicesOwnTime : vibrateTime); }
};

} // namespace abacoro
