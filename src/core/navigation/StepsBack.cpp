#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro {
namespace {

// Its node fades away while another screen lies over its own, of which it would stick out.
class StepsBack : public Component {
public:
    void frame() override {
        const bool isFree = StackManager::isOnTop(node());
        if (std::exchange(isSeen_, isFree) != isFree) fadeTo(node(), isFree ? 1 : 0, 0.2f);
    }

private:
    bool isSeen_ = true;
};

const ComponentType<StepsBack> type{"StepsBack"};

} // namespace
} // namespace abacoro
