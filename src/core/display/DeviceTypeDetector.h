// Whether the app may turn with the device: tablets and car displays may, phones and split screens stay in landscape.
#pragma once

#include <optional>

#include "base/Singleton.h"

namespace abacoro {

class DeviceTypeDetector : public Singleton<DeviceTypeDetector> {
public:
    void DetectDeviceType();

protected:
    void started() override;

private:
    std::optional<bool> turns_;
};

} // namespace abacoro
