#include "modes/tracksnow/snow/CastMember.h"

namespace abacoro::tracksnow::snow {

void CastMember::created() { touch->clicked.subscribe(*this, &CastMember::tapped); }

void CastMember::deactivated() {
    stopTweens(node());
    allowInput = isTarget = false;
}

Node* CastMember::openToThrow() const { return allowInput && hero().allowInput() ? &touch->node() : nullptr; }

void CastMember::tapped() {
    if (openToThrow()) beThrownAt(hitPos());
}

void CastMember::beThrownAt(Node& hitPos) {
    allowInput = false;
    isTarget = true;
    speech.effect("ObjectPickSound");
    start(awaitBall(hitPos));
}

Routine CastMember::awaitBall(Ref<Node> hitPos) {
    co_await hero().ThrowSnowBall(ThrowType::tovikHitsBunny, *hitPos);
    act(struck());
}

void CastMember::act(Routine what) {
    stop("act");
    start("act", std::move(what));
}

Routine CastMember::goTo(float x, float speed) {
    stopTweens(node(), "way");
    Tween way = moveXTo(node(), x, 0).atSpeed(speed).ease(Ease::Linear).named("way");
    co_await way;
}

Routine CastMember::leaveTo(float x, float speed) {
    co_await goTo(x, speed);
    node().setActive(false);
}

void CastMember::popUp(float time) {
    growIn(node(), time);
    puff("Tovik_SLider_Snow_1", node());
    if (isInView(touch->node())) speech.effect("ObjectPopSound");
}

} // namespace abacoro::tracksnow::snow
