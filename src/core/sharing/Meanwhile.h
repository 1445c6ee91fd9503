// Work that would stop the screen for a noticeable time, on a thread of its own while the frames go on.
#pragma once

#include <functional>
#include <future>
#include <optional>
#include <string>

#include "base/Stage.h"
#include "stage/device/Device.h"
#include "stage/scene/Routine.h"

namespace abacoro {

// `make` must touch nothing but what it has brought along.
inline Routine makeMeanwhile(std::optional<std::string>& file, std::function<std::optional<std::string>()> make) {
    auto job = std::async(std::launch::async, std::move(make));
    if (Device::staysInside()) job.wait(); // a play's clock would run away from it
    while (job.wait_for(std::chrono::seconds(0)) != std::future_status::ready) co_await nextFrame();
    file = job.get();
}

} // namespace abacoro
