#include "garden/stations/rides/Vehicle.h"

#include "base/InputController.h"
#include "stage/widgets/Machine.h"

namespace abacoro::garden {
namespace {

constexpr float RideSeconds = 8, WheelTurns = 14;
constexpr float ToTheMiddle = 2; // seconds, for a vehicle that sets off without waiting
constexpr float ToGetOff = 290;  // that it needs on either side where it halts
constexpr float UntilCloud = 0.5f, InTheCloud = 0.3f, CloudSeconds = 1;
constexpr int CopyOrder = 28, RiderOrder = 29, FrontOrder = 30; // before all that it passes

} // namespace

void Vehicle::board(Vec2 at, float scale, std::string_view before) {
    InputController::DisableInput(*this);
    BackGroundMoving::EnableDisbaleScrollHandle(false);
    takesDrops = false;

    copy_ = parked_->copy(BackGroundMoving::Instance().viewport());
    copy_->setName("Driving");
    copy_->setPosition(parked_->position());
    parked_->setActive(false);
    setOrder(*copy_, CopyOrder);
    if (!before.empty()) {
        setOrder(copy_->need(before), FrontOrder);
        setOrder(copy_->need("Wheels"), FrontOrder);
    }
    copy_->need<Machine>().play("Start");
    seat(copy_->need("Body"), at, scale, RiderOrder);
}

// Once it is on its way, where it is going to halt.
Stretch Vehicle::room() const {
    const Stretch parked = Station::room();
    if (!copy_ || parked.holds(inGarden(copy_->position()).x)) return parked;
    const float halt = destination() + gardenView().w / 2;
    return {halt - ToGetOff, halt + ToGetOff};
}

void Vehicle::setOff(float wait) {
    underWay_ = true;
    start("MoveContent", MoveContent(wait));
}

Routine Vehicle::MoveContent(float wait) {
    BackGroundMoving& garden = BackGroundMoving::Instance();
    if (wait > 0) {
        // Window and copy move alike, so the wheels stay where they are on the grass.
        way_ = garden.glideTo(garden.scrolled() + copy_->anchored().x, wait).ease(Ease::InOutSine);
        moveXTo(*copy_, 0, wait).ease(Ease::InOutSine);
        co_await way_;
    } else {
        moveXTo(*copy_, 0, ToTheMiddle).ease(Ease::InOutSine);
    }

    const float degrees = (destination() > garden.scrolled() ? -360 : 360) * WheelTurns;
    for (const char* wheel : {"Wheels/Tire", "Wheels/Tire1"}) {
        Node& tire = copy_->need(wheel);
        valueTo(tire, 0, degrees, RideSeconds, [&tire](float now) { tire.setTurn(now); }).ease(Ease::InOutSine);
    }
    copy_->need("Exhaust").setActive(true);
    way_ = garden.glideTo([this] { return destination(); }, RideSeconds).ease(Ease::InOutSine);
    co_await way_;
    halt();
}

void Vehicle::halt() {
    underWay_ = false;
    way_.stop();
    for (const char* part : {"", "Wheels/Tire", "Wheels/Tire1"}) stopTweens(copy_->need(part));
    copy_->need("Exhaust").setActive(false);
    copy_->need<Machine>().play("Parked");
}

Routine Vehicle::getOff(Vec2 landing) {
    body().order = FrontOrder + 1;
    co_await hopDown(landing);
}

void Vehicle::tidy(bool) {
    stop("MoveContent");
    halt();
    AudioControlNewCC::Instance().StopAudioloop();
    BackGroundMoving::EnableDisbaleScrollHandle(true);
    InputController::DisableInputForDelay(restSeconds_);
    copy_->setParent(BackGroundMoving::Instance().content());
    start(vanish());
}

Routine Vehicle::vanish() {
    co_await seconds(UntilCloud);
    copy_->need("CarParticle").setActive(true);
    AudioControlNewCC::Instance().SetSpicificAudio("Car_Change");
    co_await seconds(InTheCloud);
    for (const char* part : {"Shadow", "Body", "Wheels"}) copy_->need(part).setActive(false);
    co_await seconds(CloudSeconds);
    copy_->destroy();
    parked_->setActive(true);
    takesDrops = true;
}

} // namespace abacoro::garden
