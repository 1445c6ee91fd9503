#include "core/display/DeviceTypeDetector.h"

#include "base/App.h"
#include "stage/device/Device.h"

namespace abacoro {

namespace {
const Registered<ScenePart> part{manager<DeviceTypeDetector>(ScenePlace::Canvas, "DeviceTypeDetector", Scene::Lasting)};

constexpr int SmallestTablet = 500; // its shorter side, in points of a 160th of an inch
} // namespace

void DeviceTypeDetector::started() {
    DetectDeviceType();
    world().screenChanged.subscribe(*this, [this] { DetectDeviceType(); });
}

void DeviceTypeDetector::DetectDeviceType() {
    const bool isTablet = Device::number("smallest") >= SmallestTablet;
    const bool turns = Device::isOn("car") || (isTablet && !Device::isOn("split"));
    if (std::exchange(turns_, turns) != turns) Device::note(turns ? "turns freely" : "stays in landscape");
}

} // namespace abacoro
