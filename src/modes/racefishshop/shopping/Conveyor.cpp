#include "modes/racefishshop/shopping/Conveyor.h"

#include "content/locale/ArabicLanguageController.h"
#include "core/game/ParticleSpawner.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::racefishshop::shopping {
namespace {

const ComponentType<Conveyor> type{"Conveyor"};

constexpr float JumpHeight = 224, InBagApart = 28, InBagScale = 0.6f;

// All in seconds.
constexpr float Ride = 4.3f, PutDown = 0.15f, Lit = 0.3f, Swells = 0.4f, Jump = 0.6f, BagSettles = 1.1f;

void swellAndShrink(Node& thing, float to) {
    scaleTo(thing, 1.3f, Swells);
    scaleTo(thing, to, Jump - Swells).delay(Swells);
}

} // namespace

Tween MoveAlongParabola(Node& thing, Vec2 end, float height, float seconds) {
    const Vec2 start = thing.anchored(), top = (start + end) / 2 + Vec2{0, height};
    const auto place = [=, &thing](float t) { thing.setAnchored(mix(mix(start, top, t), mix(top, end, t), t)); };
    return valueTo(thing, 0, 1, seconds, place).ease(Ease::Linear);
}

float Conveyor::speed() const { return (end_->anchored().x - start_->anchored().x) / Ride; }

Tween Conveyor::rideTo(Node& item, const Node& place) const {
    return moveXTo(item, place.anchored().x, 0).atSpeed(speed()).ease(Ease::Linear);
}

void Conveyor::animate(float seconds) {
    const bool runs = riders_->childCount() > 0;
    if (runs != std::exchange(runs_, runs)) runs ? sound_->play() : sound_->stop();
    if (!runs) return;
    if (tileWidth_ == 0) tileWidth_ = belt_->imageSize().x;
    if (tileWidth_ > 0) belt_->offset.x -= speed() * seconds / tileWidth_;
}

Routine Conveyor::carryToScanner(Ref<Node> item) {
    item->setParent(*riders_);
    item->ownOrder = false;
    trigger(*item, "Correct");
    speech_.effect("DropSound");
    scaleTo(*item, 1, PutDown);
    co_await moveTo(*item, start_->anchored(), PutDown);
    co_await rideTo(*item, *light_);
}

void Conveyor::scan(Node& item, int price) {
    speech_.effect("_quickScan");
    light_->setActive(true);
    call("SetLightInActive", Lit, [this] { light_->setActive(false); });
    ArabicLanguageController::showNumber(item.need<Text>("Tag/Price"), price);
    scaleTo(item.need("Tag"), 1, Lit).ease(Ease::OutBack);
}

Routine Conveyor::carryToBag(Ref<Node> item) {
    co_await rideTo(*item, *end_);
    pack(*item);
}

// They stand side by side in it, and only their tops look out.
void Conveyor::pack(Node& item) {
    const Vec2 place{float(inBag_->childCount() - 1) * InBagApart, 0};
    item.setParent(*inBag_);
    scaleTo(item.need("Tag"), 0, Swells);
    swellAndShrink(item, InBagScale);
    MoveAlongParabola(item, place, JumpHeight, Jump);
    trigger(*bag_, "Catch");
    speech_.effect("_objJumpGoingToBag", 0.2f);
    speech_.effect("_objPuInBag", Jump);
}

Routine Conveyor::handOverBag(Ref<Node> place) {
    bag_->setParent(*place);
    swellAndShrink(*bag_, 1);
    speech_.effect("_objJumpGoingToBag");
    co_await MoveAlongParabola(*bag_, {0, 0}, JumpHeight, Jump);
    speech_.effect("_bagAddInCart");
    trigger(*bag_, "Land");
    ParticleSpawner::Instance().Spawn("Shopping/Button_Tap", *place, inBag_->local());
    co_await seconds(BagSettles);
}

} // namespace abacoro::racefishshop::shopping
