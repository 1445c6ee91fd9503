#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro {
namespace {

// Its node fades away while another screen lies over its own, of which it would stick out.
class StepsBack : public Component {
protected:
    void activated() override {
        StackManager::OnScreenStatusUpdatedEvent.subscribe(
            *this, [this](bool, const std::string&) { fadeTo(node(), StackManager::isOnTop(node()) ? 1 : 0, 0.2f); });
    }
};

const ComponentType<StepsBack> type{"StepsBack"};

} // namespace
} // namespace abacoro
