// Behind the gate for every button that shares the app's story.
#include "base/InputController.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "core/sharing/NativeShareController.h"

namespace abacoro::outreach {
namespace {

void shareOurStory() {
    constexpr float Blocks = 0.5f;
    ConstantData::_ScreenToOpen = Target::WhyItsFree;
    closeGate();
    InputController::DisableInputForDelay(Blocks);
    NativeShareController::Instance().onNativeShare();
}

const Registered<GateTarget> target{{Target::OurStoryHelp, shareOurStory}};

} // namespace
} // namespace abacoro::outreach
