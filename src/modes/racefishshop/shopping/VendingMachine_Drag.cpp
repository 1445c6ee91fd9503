// Something in the shop to play with: it follows the finger, and floats back when it is let go.
#include "base/Stage.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::racefishshop::shopping {
namespace {

constexpr float WayBack = 0.5f;

class VendingMachine_Drag : public Component {
public:
    void created() override { startPosition = node().anchored(); }
    void onBeginDrag(const Pointer&) override {
        stopTweens(node());
        node().ownOrder = true;
    }
    void onDrag(const Pointer& pointer) override { node().setPosition(pointer.position); }
    void onEndDrag(const Pointer&) override {
        moveTo(node(), startPosition, WayBack).then([this] { node().ownOrder = false; });
    }

private:
    Vec2 startPosition;
};

const ComponentType<VendingMachine_Drag> type{"VendingMachine_Drag"};

} // namespace
} // namespace abacoro::racefishshop::shopping
