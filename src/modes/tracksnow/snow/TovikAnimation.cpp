#include "modes/tracksnow/snow/TovikAnimation.h"

#include "base/Chance.h"
#include "content/locale/English.h"
#include "stage/scene/Template.h"

namespace abacoro::tracksnow::snow {
namespace {

const ComponentType<TovikAnimation> type{"TovikAnimation"};

constexpr const char *Idle = "Common/Tk_N_Idle", *Walk = "Walk_Left/Tk_Walk_Left";
constexpr int ThrowsToEnd = 5, LandingWithALine = 2;
constexpr float BallFlies = 0.3f, BallComes = 0.2f, SelfTapPause = 2, LastThrowAfter = 1.5f;

struct Throw {
    const char* clip;
    float leavesAfter;
};
constexpr Throw Quick{"Snow_Ball/Tk_Throw_Ball_Side_1", 1}, Playful{"Snow_Ball/Tk_Throw_Ball_Side_2", 2.2f},
    AtViewer{"Snow_Ball/Tk_Throw_Ball_Front", 2.2f};

// By ActiveSlideDownObject.
constexpr const char* GettingOff[] = {"Skiing/Tk_Skiing_R", "Sled1/Tk_Sled1_Yeah_R", "Sled2/Tk_Sled2_R"};

} // namespace

void TovikAnimation::created() {
    instance = this;
    rightAnimationCount_ = drawForShow(0, 2);
    wrongAnimationCount_ = drawForShow(0, 2);
    touch_->clicked.subscribe(*this, &TovikAnimation::OnTovikClick);
    sounds_->sounded.subscribe(*this, [this](std::string_view sound) {
        if (sound == "Sled_Push") puff("Tovik_SLider_Snow_1", node());
    });
    figure_->clipEvent.subscribe(*this, [this](const std::string&, const std::string& event) {
        if (event == "Invi1") start(leaveSled(sled1_, -300, 0.8f));
        if (event == "Invi2") start(leaveSled(sled2_, 2000, 2.5f));
    });
}

// ---- on the way up and down

void TovikAnimation::TovikIdle() {
    allowInput_ = isAtViewer_ = false;
    idling_->countAnew();
    figure_->play(Idle);
}

void TovikAnimation::RightAniamtion() {
    const bool jumps = rightAnimationCount_++ % 2 == 1;
    figure_->playInTurn({jumps ? "Common/Happy_Jumping" : "Common/Clapping", Idle});
    speech_.effect(jumps ? "JumpSound" : "ClapSound");
}

void TovikAnimation::WrongAniamtion() {
    figure_->playInTurn({wrongAnimationCount_++ % 2 == 1 ? "Common/Saying_No_1" : "Common/Saying_No", Idle});
    speech_.say(sounds().find("LionNoNo"));
}

void TovikAnimation::TovikClimbHill() {
    figure_->playInTurn(
        {"Common/Tk_N_Woo_Hoo", "Walk_Left/Tk_Walk_Left_P", Walk, Walk, Walk, Walk, "Walk_Left/Tk_Walk_Left_R", Idle});
}

void TovikAnimation::TovikClimbHillFinal() {
    speech_.say(sounds().find("wohooo_jump"));
    figure_->playInTurn({"Common/Tk_N_Woo_Hoo", "Walk_Left/Tk_Walk_Left_P", Walk}, true);
}

void TovikAnimation::SlideDownHill(ActiveSlideDownObject vehicle) {
    vehicle_ = vehicle;
    throws_ = landings_ = 0;
    speech_.say(sounds().find("wohooooooooooo"));
    speech_.effect("Snow_Ride");
    spray_->setActive(true);
    switch (vehicle) {
    case ActiveSlideDownObject::Ski:
        return figure_->playInTurn({"Skiing/Tk_Skiing_P", "Skiing/Tk_Skiing"}, true);
    case ActiveSlideDownObject::Sled1:
        return figure_->playInTurn({"Sled1/Tk_Sled1_Yeah_P", "Sled1/Tk_Sled1_Yeah",
                                    evenOdds() ? "Sled1/Tk_Sled1_Yeah_Snow" : "Sled1/Tk_Sled1_Yeah_EB",
                                    "Sled1/Tk_Sled1_Yeah"},
                                   true);
    case ActiveSlideDownObject::Sled2:
        return figure_->playInTurn({"Sled2/Tk_Sled2_P", "Sled2/Tk_Sled2_Push", "Sled2/Tk_Sled2"}, true);
    }
}

void TovikAnimation::EndSlideDownHill() {
    figure_->playInTurn({GettingOff[std::size_t(vehicle_)], Idle});
    spray_->setActive(false);
    puff("Tovik_SLider_Snow_1", node());
    allowInput_ = true;
    if (isEnglish()) speech_.say(sounds().find("lets_have_some_fun"));
}

Routine TovikAnimation::leaveSled(Ref<Node> sled, float way, float time) {
    const Vec2 home = sled->anchored();
    sled->setActive(true);
    co_await moveXTo(*sled, home.x + way, time);
    sled->setActive(false);
    sled->setAnchored(home);
}

// ---- at the foot of the hill

Vec2 TovikAnimation::hand() const { return figure_->node().toCanvas()(figure_->point("leftHand")); }

void TovikAnimation::OnTovikClick() {
    if (!allowInput_ || isCallPending("AllowSelfInput")) return;
    call("AllowSelfInput", SelfTapPause, [] {});
    figure_->playInTurn({"Snow_Ball/Tk_Snow_Up", Idle});
    puff("Tk_Snow_Up", node());
}

RunningRoutine TovikAnimation::ThrowSnowBall(ThrowType type, Node& hitPos) { return start(throwing(type, hitPos)); }
RunningRoutine TovikAnimation::getHit(ThrowType by, Vec2 from) { return start(beingHit(by, from)); }

Routine TovikAnimation::throwing(ThrowType type, Ref<Node> hitPos) {
    threw.raise();
    if (++throws_ >= ThrowsToEnd) allowInput_ = false;
    const Throw& how = evenOdds() ? Quick : Playful;
    figure_->play(how.clip);
    if (type == ThrowType::tovikHitsBunny) figure_->queue("Snow_Ball/Tk_Throw_Bunny_R");
    if (type == ThrowType::tovikHitsGorvoPeng) figure_->queue("Snow_Ball/Tk_Throw_Gorvo_Penguin_R");
    figure_->queue(Idle);
    co_await seconds(how.leavesAfter);
    speech_.effect("Snow_Whoosh");
    co_await throwBall(hand(), *hitPos, BallFlies);
    speech_.effect("Snowball_Hit_Common");
    puff("SnowBalll_Hit", *hitPos);
    if (++landings_ == LandingWithALine) speech_.say(sounds().find("this_is_so_much_fun"));
    HitSomething.raise(*hitPos);
    if (landings_ == ThrowsToEnd) start(EndScreenAnimation());
}

Routine TovikAnimation::beingHit(ThrowType by, Vec2 from) {
    co_await throwBall(from, node().need("HitPos"), BallComes);
    puff("SnowBalll_Hit", node().need(evenOdds() ? "HitPos" : "HitPos_1"));
    speech_.effect("Snowball_Hit_Common");
    if (isAtViewer_) co_return; // nothing puts him off his last throw
    figure_->playInTurn(
        {by == ThrowType::tovikHitbyTree ? "Snow_Ball/Tk_Hit_Ball_Tree" : "Snow_Ball/Tk_Hit_Ball_Mirel", Idle});
}

Routine TovikAnimation::EndScreenAnimation() {
    co_await seconds(LastThrowAfter);
    isAtViewer_ = true;
    figure_->playInTurn({AtViewer.clip, Idle});
    co_await seconds(AtViewer.leavesAfter);
    threwAtViewer.raise(hand());
}

} // namespace abacoro::tracksnow::snow
