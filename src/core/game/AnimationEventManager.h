// Passes the notices of the machine on its node to whoever listens, so that a screen hears all its boxes or balloons
// in one place. Every listener gets every name and ignores those that it does not know.
#pragma once

#include <string>

#include "base/Stage.h"
#include "stage/scene/Event.h"
#include "stage/widgets/Machine.h"

namespace abacoro {

class AnimationEventManager : public Component {
public:
    static inline Event<std::string> OnAnimationEventFire;

protected:
    void created() override { machine_->notice.subscribe(*this, &AnimationEventManager::OnHitAnimationEvent); }

private:
    void OnHitAnimationEvent(std::string param) { OnAnimationEventFire.raise(param); }
    Child<Machine> machine_{this, ""};
};

} // namespace abacoro
