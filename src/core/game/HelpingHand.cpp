#include "core/game/HelpingHand.h"

#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"

namespace abacoro {
namespace {
constexpr float FadeSeconds = 0.25f, LikenessOpacity = 0.85f;
}

bool HelpingHand::appear() {
    hide();
    hand_ = spawn("Templates/Hand_ClickParent", owner_.node());
    if (hand_) hand_->setOpacity(0);
    return bool(hand_);
}

void HelpingHand::hide() {
    owner_.stop("HelpingHand");
    if (hand_) hand_->destroy();
}

// ---- tapping

void HelpingHand::tap(Node& thing, Vec2 offset) {
    if (!appear()) return;
    fadeTo(*hand_, 1, FadeSeconds);
    trigger(*hand_->find("hand_click"), "ClickHint");
    owner_.start("HelpingHand", stayOn(thing, offset));
}

Routine HelpingHand::pointAt(Ref<Node> thing, float time, Vec2 offset) {
    tap(*thing, offset);
    const Ref<Node> mine = hand_;
    co_await seconds(time);
    if (mine) hide();
}

Routine HelpingHand::stayOn(Ref<Node> thing, Vec2 offset) {
    while (hand_ && thing) {
        hand_->setPosition(thing->position() + offset);
        co_await nextFrame();
    }
    if (hand_) hand_->destroy();
}

// ---- carrying

void HelpingHand::lead(Node& piece, Node& target, float wayTakes) {
    if (!appear()) return;
    // It is copied beside the piece, so that it keeps the size and the mirroring that it has there.
    Node& likeness = piece.copy(*piece.parent());
    likeness.setName("likeness");
    likeness.setPose({});
    likeness.setSwing({});
    likeness.ownOrder = false;
    likeness.setParent(*hand_->find("hand_click/shape"));
    likeness.setLocal({0, 0});
    likeness.setOpacity(LikenessOpacity);
    owner_.start("HelpingHand", carry(piece, target, wayTakes));
}

Routine HelpingHand::carry(Ref<Node> piece, Ref<Node> target, float wayTakes) {
    while (hand_ && piece && target) {
        hand_->setPosition(piece->position());
        co_await fadeTo(*hand_, 1, FadeSeconds);
        trigger(*hand_->find("hand_click"), "Press");
        co_await seconds(0.45f);
        if (!target) break;
        co_await moveCanvasTo(*hand_, target->position(), wayTakes).ease(Ease::InOutSine);
        co_await seconds(0.25f);
        co_await fadeTo(*hand_, 0, FadeSeconds);
        co_await seconds(0.5f);
    }
    if (hand_) hand_->destroy();
}

} // namespace abacoro
