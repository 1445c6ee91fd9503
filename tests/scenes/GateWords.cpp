// "gate-to 17" opens the gate for that target; "gate-to-child" the other gate, whose outcome is the key "switched".
#include "core/navigation/grownups/GrownUpGate.h"
#include "stage/base/Probe.h"
#include "stage/device/Storage.h"

namespace abacoro {
namespace {

const Probe gateTo{"gate-to", [](std::string_view target) {
                       askGrownUp(Target(std::stoi(std::string(target))));
                       return std::string();
                   }};
const Probe gateToChild{"gate-to-child", [](std::string_view) {
                            askToSwitchChild([](bool passed) {
                                Storage::set("switched", Storage::getText("switched") + (passed ? "yes." : "no."));
                            });
                            return std::string();
                        }};

} // namespace
} // namespace abacoro
