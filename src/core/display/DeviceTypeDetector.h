// Whether the app may turn with the device: tablets and car displays may, phones and split screens stay in landscape.
#pragma once

#include <optional>

#include "base/Singleton.h"
#include "stage/scene/Event.h"

namespace abacoro {

class DeviceTypeDetector : public Singleton<DeviceTypeDetector> {
public:
    static inline Event<bool> OnMultiWindowStateChanged;

    void DetectDeviceType();

protected:
    void started() override;

private:
    bool isInMultiWindow = false;
    std::optional<bool> turns_;
};

} // namespace abacoro
