// Lets a child pick a character up, carry it through the garden, and drop it on a station, set it down or throw it.
// One finger carries, and one character is in the air at a time.
#include "base/Nodes.h"
#include "garden/BackGroundMoving.h"
#include "garden/characters/Flight.h"
#include "garden/characters/Ground.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

// Of the feet from the edges of the view.
constexpr float SideMargin = 1 * WorldUnit, TopMargin = 3.8f * WorldUnit;
constexpr float ScrollsRight = 1.2f * WorldUnit, ScrollsLeft = 1.5f * WorldUnit;
constexpr float ScrollSpeed = 8 * WorldUnit;
// A throw is the way since the finger last crept or rested.
constexpr float Creeping = 2, Resting = 0.1f, ShortestThrow = 2 * WorldUnit;
constexpr float SettleTime = 0.3f;

class Carrying : public Component {
protected:
    void onDown(const Pointer& pointer) override {
        if (!finger_) byFace_ = face_->canvasRect().contains(pointer.position);
    }

    void onClick(const Pointer&) override { me_->greet(); }

    void onBeginDrag(const Pointer& pointer) override {
        if (!mayBeLifted()) return;
        finger_ = pointer.finger;
        me_->lift(byFace_);
        floor_ = restingHeight();
        fingerAt_ = pointer.position;
        offset_ = node().position() - pointer.pressed;
        throwFrom_ = node().position();
        liftedAt_ = movedAt_ = world().clock.game;
        BackGroundMoving::EnableDisbaleScrollHandle(false);
    }

    void onDrag(const Pointer& pointer) override {
        if (finger_ != pointer.finger) return;
        fingerAt_ = pointer.position;
        if (length(pointer.moved) < Creeping) throwFrom_ = node().position();
        movedAt_ = world().clock.game;
    }

    void onEndDrag(const Pointer& pointer) override {
        if (finger_ != pointer.finger) return;
        follow();
        finger_.reset();
        BackGroundMoving::EnableDisbaleScrollHandle(true);
        const Ref<Station> station = invited_;
        invite(nullptr);
        if (station) return station->EnterState(*me_);

        const Vec2 way = node().position() - throwFrom_;
        start(length(way) > ShortestThrow ? fly(way) : settle());
    }

    void frame() override {
        if (!finger_) return;
        const Clock& clock = world().clock;
        if (clock.game - movedAt_ > Resting) throwFrom_ = node().position();
        const Rect view = gardenView();
        const float x = node().position().x;
        BackGroundMoving& garden = BackGroundMoving::Instance();
        if (const int way = (x >= view.x + view.w - ScrollsRight) - (x < view.x + ScrollsLeft))
            garden.scrollTo(garden.scrolled() + float(way) * ScrollSpeed * clock.frame);
        follow();
    }

    // Whatever has moved the garden in this frame, the character stays under the finger.
    void arrange() override {
        if (finger_) follow();
        shadow_->setActive(me_->isInTheAir());
        if (me_->isInTheAir()) castShadow();
        // Once let go, it falls behind whatever stands before its landing place.
        if (me_->isInTheAir() && !finger_) me_->findOrder(floor_);
    }

private:
    bool mayBeLifted() const {
        return me_->CurrentStatus() != Status::Intro && !me_->isInTheAir() && !me_->isOtherInTheAir();
    }

    void follow() {
        const Rect view = gardenView();
        const Vec2 wanted = fingerAt_ + offset_;
        Vec2 feet = inGarden({std::clamp(wanted.x, view.x + SideMargin, view.x + view.w - SideMargin),
                              std::min(wanted.y, view.y + view.h - TopMargin)});
        feet.y = std::max(feet.y, Band::BGLayer);
        node().setAnchored(feet);
        node().setScale(scaleAtHeight(feet.y));
        invite(stationUnderFinger());
    }

    Station* stationUnderFinger() const {
        Station* found = nullptr;
        for (const Ref<Station>& station : me_->stations())
            if (station && station->IsactivityFree() && station->node().canvasRect().contains(fingerAt_) &&
                (!found || station->foot() < found->foot()))
                found = station.get();
        return found;
    }

    void invite(Station* station) {
        if (invited_ == station) return;
        if (invited_) invited_->invite(false);
        invited_ = station;
        if (invited_) invited_->invite(true);
    }

    // Where it comes down if it is let go gently.
    float restingHeight() const {
        const Vec2 feet = node().anchored();
        const float band = feet.x < HouseEnds || Board.holds(feet.x) ? Band::BGLayer : bandUnder(feet.y).y;
        return band - (band == Band::Layer1 ? me_->traits().belowLayer1 : 0);
    }

    // It lies where the character is going to land.
    void castShadow() {
        if (finger_) floor_ = mix(floor_, restingHeight(), std::min(1.f, 14 * world().clock.frame));
        const float height = std::max(0.f, node().anchored().y - floor_);
        shadow_->setPosition(node().position() - Vec2{0, height});
        shadow_->setTurn(-node().turn());
        shadow_->setScale(1 / (1 + height / 400));
    }

    Routine settle() {
        floor_ = restingHeight();
        if (floor_ == Band::BGLayer) {
            co_await fall({});
            co_return;
        }
        me_->drop();
        co_await moveYTo(node(), floor_, SettleTime).ease(Ease::InQuad);
        touchDown();
    }

    Routine fly(Vec2 way) {
        const Vec2 feet = node().anchored();
        const float held = float(world().clock.game - liftedAt_);
        floor_ = bandUnder(feet.y).y;
        co_await fall(throwVelocity(way, held, feet.y > Band::Layer4));
    }

    Routine fall(Vec2 velocity) {
        const Rect view = gardenView();
        const float ceiling = std::max(inGarden({0, view.y + view.h - TopMargin / 2}).y, floor_);
        const auto roomAbove = [&](float floor) {
            return Rect{SideMargin, floor, gardenContent().rect().w - 2 * SideMargin, ceiling - floor};
        };
        Flight flight{node().anchored(), velocity, roomAbove(floor_)};
        me_->drop();
        scaleTo(node(), bandOfFeet(floor_).scale, 0.4f);
        for (;;) {
            flight.room = roomAbove(floor_ = std::min(floor_, furthestBack(flight.at.x)));
            if (flight.advance(world().clock.frame)) break;
            node().setAnchored(flight.at);
            node().setTurn(mix(node().turn(), -flight.velocity.x / 32, std::min(1.f, 9 * world().clock.frame)));
            co_await nextFrame();
        }
        node().setAnchored(flight.at);
        touchDown();
    }

    void touchDown() {
        turnTo(node(), 0, 0.15f);
        showAnew(*dust_);
        AudioControlNewCC::Instance().SetThemeBasedAudio("Garden_Landing");
        me_->land();
    }

    Child<GardenCharacter> me_{this, ""};
    Child<Node> face_{this, "Face_Midle"}, dust_{this, "Dust"}, shadow_{this, "Shadow"};
    std::optional<int> finger_;
    bool byFace_ = false;
    Vec2 fingerAt_, offset_, throwFrom_; // on the canvas
    double liftedAt_ = 0, movedAt_ = 0;
    float floor_ = 0; // the height at which it will land
    Ref<Station> invited_;
};

const ComponentType<Carrying> type{"Carrying"};

} // namespace
} // namespace abacoro::garden
