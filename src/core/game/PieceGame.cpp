#include "core/game/PieceGame.h"

#include <algorithm>

#include "base/Chance.h"
#include "base/InputController.h"
#include "core/game/ParticleSpawner.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/text/Text.h"
#include "stage/widgets/Machine.h"

namespace abacoro {
namespace {
constexpr int HeldOrder = 7, DroppedOrder = 2;
constexpr int NoFinger = -1;
constexpr float Tremble = 12; // a finger that moves less only taps
constexpr float CarrySeconds = 0.25f;
constexpr float HandReturnsAfter = 1.5f;
constexpr const char* HandReturns = "showWay";

// What a child reads on the thing at this point.
std::string readAt(Vec2 point) {
    for (const Node* node = world().nodeAt(point); node; node = node->parent())
        if (const Text* text = node->getInChildren<Text>()) return text->plain();
    return {};
}
} // namespace

void PieceGame::activated() {
    world().paused.subscribe(*this, [this](bool) {
        early_.reset();
        putBack();
    });
    world().focused.subscribe(*this, [this](bool hasFocus) {
        if (hasFocus) putBack();
    });
}

// ---- the finger

void PieceGame::frame() {
    takeUpEarlyTouch();
    for (const Touch& touch : world().input.fingers()) {
        const bool holds = held_ && touch.finger == targetFingerId;
        if (touch.phase == Touch::Phase::Began && !held_)
            InputController::canInput() ? OnTouchStart(touch, ledAt(touch.position)) : rememberEarlyTouch(touch);
        else if (holds && touch.phase == Touch::Phase::Ended)
            OnTouchEnd();
        else if (holds && touch.phase == Touch::Phase::Cancelled)
            putBack();
        else if (holds)
            OnTouchDrag(touch);
        else
            followEarlyTouch(touch);
    }
}

void PieceGame::rememberEarlyTouch(const Touch& touch) {
    early_ = {touch, ledAt(touch.position), readAt(touch.position), touch.position};
}

void PieceGame::followEarlyTouch(const Touch& touch) {
    if (!early_ || touch.finger != early_->began.finger) return;
    if (touch.phase == Touch::Phase::Cancelled) return early_.reset();
    early_->at = touch.position;
}

// A child counts faster than the numbers are spoken, reaches for a piece before Tovik has finished, and takes the one
// that calls at once. The last touch that came too early counts as soon as the gate opens. If it is over by then, its
// piece goes the way by itself, but only to where it is right. On a new board only a finger that is still down counts,
// and nowhere one whose number has given way to another: nobody has chosen that.
void PieceGame::takeUpEarlyTouch() {
    if (!early_) return;
    const bool isDown = std::ranges::any_of(world().input.fingers(), [&](const Touch& touch) {
        return touch.finger == early_->began.finger && touch.phase != Touch::Phase::Ended;
    });
    if (phase != Phase::Playing && (phase != Phase::Building || !isDown)) early_.reset();
    if (!early_ || phase != Phase::Playing || held_ || !InputController::canInput()) return;
    const EarlyTouch touch = *std::exchange(early_, std::nullopt);
    if (readAt(touch.began.position) != touch.read) return;
    if (isDown)
        OnTouchStart(touch.began, touch.led.get());
    else if (!leadsAstray(touch))
        start(carry(touch));
}

bool PieceGame::leadsAstray(const EarlyTouch& touch) {
    if (distance(touch.began.position, touch.at) < Tremble) return false;
    Node* hit = world().nodeAt(touch.began.position);
    Node* piece = hit ? pieceAt(*hit) : nullptr;
    if (!piece && touch.led) piece = pieceAt(*touch.led);
    if (!piece) return false;
    const Vec2 home = piece->anchored();
    piece->setPosition(touch.at);
    const bool isWrong = !isRight(*piece);
    piece->setAnchored(home);
    return isWrong;
}

Routine PieceGame::carry(EarlyTouch touch) {
    OnTouchStart(touch.began, touch.led.get());
    if (!held_) co_return;
    targetFingerId = NoFinger;
    if (distance(touch.began.position, touch.at) >= Tremble) {
        restsAt_.reset();
        moveCanvasTo(*held_, touch.at, CarrySeconds).named("carry");
    }
    co_await seconds(CarrySeconds);
    if (held_ && targetFingerId == NoFinger) OnTouchEnd();
}

void PieceGame::OnTouchStart(const Touch& touch, Node* led) {
    if (phase != Phase::Playing) return;
    Node* hit = world().nodeAt(touch.position);
    if (hit && (!hit->isInside(node()) || hit->isInside(gameFrame().node()))) return;
    Node* piece = hit ? pieceAt(*hit) : nullptr;
    const bool isLed = !piece && led;
    if (isLed) piece = pieceAt(*led);
    if (!piece && hit) tapped(*hit);
    if (!piece) return;
    isShownWay_ = showsWay();
    cancelCalls(HandReturns);
    hand.hide();
    hints.stop();
    targetFingerId = touch.finger;
    restsAt_ = touch.position;
    lift(*piece);
    if (isLed) piece->setPosition(touch.position);
    pickedUp(*piece);
}

void PieceGame::OnTouchDrag(const Touch& touch) {
    if (restsAt_ && distance(*restsAt_, touch.position) < Tremble) return;
    restsAt_.reset();
    held_->setPosition(touch.position);
}

void PieceGame::OnTouchEnd() {
    if (butterfly_) std::exchange(butterfly_, nullptr)->setVal();
    // Where the hand carried it, or on its way home, a mere tap is no answer.
    const bool isTappedAway = restsAt_ && held_->anchored() != Vec2{};
    if (takesAnswers() && !isTappedAway)
        dropped(lower());
    else
        putBack();
}

void PieceGame::putBack() {
    if (!held_) return;
    Node& piece = lower();
    sendHome(piece);
    if (phase == Phase::Playing) slipped(piece);
}

// ---- help

void PieceGame::showWay(Node& piece, Node& target, float wayTakes, float after) {
    way_ = {piece, target, wayTakes};
    call(HandReturns, after, [this] { lead(); });
}

void PieceGame::showWayAgain(float after) {
    if (isShownWay_) call(HandReturns, after, [this] { lead(); });
}

bool PieceGame::showsWay() const { return hand.isLeading() || isCallPending(HandReturns); }

void PieceGame::lead() {
    isShownWay_ = true; // also to a child who holds a piece just now
    if (!held_ && !hand.isLeading() && way_.piece && way_.target) hand.lead(*way_.piece, *way_.target, way_.takes);
}

// ---- the piece

// It is larger, throws a shadow and lies above everything.
void PieceGame::lift(Node& piece) {
    held_ = piece;
    GamePlayCloseHandling::isDragObject = true;
    tovik().isObjectiveMove = true;
    stopTweens(piece, "home");
    piece.ownOrder = true;
    piece.order = HeldOrder;
    trigger(piece, "Select");
    speech.effect("ObjectPickSound", 0.1f);
    Toy_Trail = ParticleSpawner::Instance().Spawn("toy_trail", piece);
    if (Toy_Trail) Toy_Trail->toBack();
}

Node& PieceGame::lower() {
    GamePlayCloseHandling::isDragObject = false;
    tovik().isObjectiveMove = false;
    if (Toy_Trail) ParticleSpawner::Instance().Despawn(std::exchange(Toy_Trail, nullptr));
    targetFingerId = NoFinger;
    stopTweens(*held_, "carry");
    held_->order = DroppedOrder;
    return *std::exchange(held_, nullptr);
}

void PieceGame::popUp(Node& piece) {
    piece.setActive(true);
    trigger(piece, "Intro-HighLight");
    speech.effect("ObjectPopSound");
}

void PieceGame::sendHome(Node& piece) {
    moveTo(piece, {0, 0}, 0.25f).ease(Ease::OutBack).named("home").then([&piece] { piece.ownOrder = false; });
    trigger(piece, "WrongMatch");
    showWayAgain(HandReturnsAfter);
}

Routine PieceGame::settle(Ref<Node> piece, Ref<Node> target, std::string flash) {
    piece->setParent(*target);
    scaleTo(*piece, 1, 0.1f);
    turnTo(*piece, 0, 0.1f);
    co_await moveTo(*piece, {0, 0}, 0.1f);
    ParticleSpawner::Instance().Spawn(flash, *target);
    co_await punchScale(*piece, {0.3f, 0.3f}, 0.2f, 3, 0.2f);
    scaleTo(*piece, 0.8f, 0.3f);
    co_await fadeTo(*piece, 0, 0.3f);
    piece->setActive(false);
}

void PieceGame::inviteButterfly(Node& board) {
    const Node& spots = board.need("ButterflySpots");
    Node& spot = spots.child(drawForShow(0, spots.childCount() - 1));
    Node* visitor = spawn("Templates/butterfly_parent", spot);
    if (!visitor) return;
    visitor->setName("Butterfly");
    butterfly_ = visitor->need<ButterflyAnim>();
    butterfly_->GamePlayButterFly();
}

} // namespace abacoro
