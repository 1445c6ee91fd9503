#include "core/game/HelpingHand.h"

#include <algorithm>
#include <optional>

#include "stage/base/Probe.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/scene/World.h"
#include "stage/widgets/Machine.h"

namespace abacoro {
namespace {
constexpr float FadeSeconds = 0.25f, LikenessOpacity = 0.85f;
constexpr float GripOfHeight = 0.3f, FurthestGrip = 36; // from the middle of a piece towards its edge

// Where there is no room below, it comes from above, a little from the right or left: there it covers no neighbour in a
// row, and nothing that stands over the thing.
constexpr float FromAbove = 150;

bool isInSight(const Node& node) {
    const Rect screen = world().canvas().canvasRect(), own = node.canvasRect();
    return screen.contains({own.x, own.y}) && screen.contains({own.x + own.w, own.y + own.h});
}

const Probe inSight{"hand-in-sight", [](std::string_view) -> std::string {
                        const Node* hand = world().canvas().findDeep("hand_click");
                        if (!hand) return "no hand is shown";
                        return isInSight(hand->need("hand")) ? "" : "the hand reaches over the edge of the screen";
                    }};

// Turns the hand so that all of it is seen at each of these points. A tip that keeps a distance from its point stands
// back towards the wrist when the hand is turned. Gives the offset that the tip has then.
Vec2 turnIntoSight(Node& hand, std::initializer_list<Vec2> points, Vec2 offset, float wanted = 0) {
    Node& picture = hand.need("hand_click/hand");
    const auto turnBy = [&](float degrees) {
        picture.setTurn(degrees);
        return degrees == 0 ? offset : Affine::placed({}, degrees)({0, -std::hypot(offset.x, offset.y)});
    };
    for (const float degrees : {wanted, FromAbove, -FromAbove}) {
        const Vec2 tip = turnBy(degrees);
        const auto fits = [&](Vec2 point) {
            hand.setPosition(point + tip);
            return isInSight(picture);
        };
        if (std::ranges::all_of(points, fits)) return tip;
    }
    return turnBy(wanted);
}

} // namespace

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

void HelpingHand::tap(Node& thing, Vec2 offset, float turn) {
    if (!appear()) return;
    fadeTo(*hand_, 1, FadeSeconds);
    trigger(hand_->need("hand_click"), "ClickHint");
    owner_.start("HelpingHand", stayOn(thing, offset, turn));
}

Routine HelpingHand::pointAt(Ref<Node> thing, float time, Vec2 offset) {
    tap(*thing, offset);
    const Ref<Node> mine = hand_;
    co_await seconds(time);
    if (mine) hide();
}

Routine HelpingHand::stayOn(Ref<Node> thing, Vec2 offset, float turn) {
    std::optional<Vec2> at;
    while (hand_ && thing) {
        if (const Vec2 now = thing->position(); now != at) {
            at = now;
            hand_->setPosition(now + turnIntoSight(*hand_, {now}, offset, turn));
        }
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
    likeness.setParent(hand_->need("hand_click/shape"));
    likeness.setOpacity(LikenessOpacity);
    led_ = piece;
    likeness_ = likeness;
    owner_.start("HelpingHand", carry(piece, target, wayTakes));
}

Node* HelpingHand::ledAt(Vec2 point) const {
    const bool isSeen = likeness_ && hand_->opacity() > 0.5f;
    return isSeen && likeness_->canvasRect().contains(point) ? led_.get() : nullptr;
}

Routine HelpingHand::carry(Ref<Node> piece, Ref<Node> target, float wayTakes) {
    while (hand_ && piece && target) {
        const float grip = std::min(GripOfHeight * piece->canvasRect().h, FurthestGrip);
        const Vec2 tip = turnIntoSight(*hand_, {piece->position(), target->position()}, {0, -grip});
        hand_->setPosition(piece->position() + tip);
        likeness_->setPosition(piece->position());
        co_await fadeTo(*hand_, 1, FadeSeconds);
        trigger(hand_->need("hand_click"), "Press");
        co_await seconds(0.45f);
        if (!target) break;
        co_await moveCanvasTo(*hand_, target->position() + tip, wayTakes).ease(Ease::InOutSine);
        co_await seconds(0.25f);
        co_await fadeTo(*hand_, 0, FadeSeconds);
        co_await seconds(0.5f);
    }
    if (hand_) hand_->destroy();
}

} // namespace abacoro
