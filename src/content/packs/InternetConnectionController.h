// The one question before a download, a form or a link: is there any network at all? A yes does not promise that the
// other side answers.
#pragma once

#include "stage/device/Device.h"

namespace abacoro {

struct InternetConnectionController {
    static bool IsInternetAvailable() { return stage::Device::isOn("network"); }
};

} // namespace abacoro
