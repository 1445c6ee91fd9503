#include "hub/Motion.h"

#include "stage/scene/Tween.h"

namespace abacoro::hub {
namespace {
constexpr float PopSeconds = 0.36f, PopOutSeconds = 0.26f, DropSeconds = 0.5f, DropHeight = 260;
}

void popIn(Node& node, float wait) {
    stopTweens(node, "popIn");
    node.setScale(0);
    scaleTo(node, 1, PopSeconds).delay(wait).ease(Ease::OutBack).named("popIn");
}

void popOut(Node& node, float wait) {
    stopTweens(node, "popIn");
    scaleTo(node, 0, PopOutSeconds).delay(wait).ease(Ease::InBack).named("popIn");
}

void dropIn(Node& node) {
    const float resting = node.anchored().y;
    node.setAnchored({node.anchored().x, resting + DropHeight});
    moveYTo(node, resting, DropSeconds).ease(Ease::OutBack);
}

void pullUp(Node& node, float wait) {
    const float resting = node.anchored().y;
    moveYTo(node, resting + DropHeight, PopOutSeconds).delay(wait).ease(Ease::InBack).then([&node, resting] {
        node.setActive(false);
        node.setAnchored({node.anchored().x, resting});
    });
}

} // namespace abacoro::hub
