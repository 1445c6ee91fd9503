#include "core/game/Hints.h"

#include "data/ConstantData.h"

namespace abacoro {
namespace {
constexpr std::string_view Name = "Hint"; // of the call and of the routine
}

void Hints::after(float delay, Hint hint) {
    owner_.cancelCalls(Name);
    if (ConstantData::isShowModeHint) owner_.call(Name, delay, [this, hint] { show(hint); });
}

void Hints::every(float delay, Hint hint) {
    owner_.cancelCalls(Name);
    if (ConstantData::isShowModeHint) owner_.callEvery(Name, delay, delay, [this, hint] { show(hint); });
}

void Hints::stop() {
    owner_.cancelCalls(Name);
    owner_.stop(Name);
}

void Hints::show(const Hint& hint) {
    owner_.stop(Name);
    owner_.start(Name, hint());
}

} // namespace abacoro
