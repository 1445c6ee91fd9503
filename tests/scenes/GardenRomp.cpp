// "romp 60": two fingers carry, throw, tap and scroll all over the garden for so many minutes. Nobody may ever leave
// the lawn or stay where the other one plays, and whenever the fingers take a rest, everything has to come back to
// where it can be played with.
#include <random>
#include <set>

#include "base/InputController.h"
#include "garden/characters/Ground.h"
#include "garden/stations/Station.h"
#include "stage/base/Probe.h"

namespace abacoro::garden {
namespace {

constexpr float Frame = 1 / 30.f;
constexpr float Playtime = 90, LongestAct = 75;
constexpr float Width = 100, StepsAside = 2; // of a friend, and in so many seconds

class Romp {
public:
    // Throws what is wrong.
    void play(float minutes) {
        for (const double end = world().clock.game + minutes * 60; world().clock.game < end;) {
            for (const double rest = world().clock.game + Playtime; world().clock.game < rest;) {
                for (Finger& finger : fingers_) move(finger);
                step(chance(0.01f) ? 0.1f : Frame);
            }
            world().input.letGo();
            for (Finger& finger : fingers_) finger.down = false;
            checkAtRest();
        }
        for (const Ref<Station>& station : stations())
            demand(visited_.contains(station.get()), "nobody came to " + station->node().name());
        demand(snatched_ > 0 && flights_ > 0, "nobody was thrown, or taken off a station");
    }

private:
    struct Finger {
        int id;
        bool down = false;
        Vec2 from{}, to{};
        double began = 0, arrives = 0, next = 0;
    };

    static void demand(bool holds, const std::string& otherwise) {
        if (!holds) throw std::runtime_error(otherwise + " after " + std::to_string(world().clock.game) + " s");
    }
    float between(float least, float most) { return mix(least, most, float(dice_() % 1000) / 1000); }
    bool chance(float of) { return between(0, 1) < of; }
    const std::vector<Ref<Station>>& stations() const { return both_[0]->stations(); }
    static Vec2 tummyOf(const GardenCharacter& who) { return who.node().need("Tummy").position(); }
    static void lookAt(const GardenCharacter& who) {
        BackGroundMoving::Instance().scrollTo(who.place().x - gardenView().w / 2);
    }

    // Below the back button.
    Vec2 anywhere() { return {between(-0.5f, 0.5f) * gardenView().w, between(-320, 180)}; }

    Vec2 somewhereToGo() {
        if (chance(0.3f)) return {(chance(0.5f) ? -0.5f : 0.5f) * gardenView().w, between(-320, 320)};
        for (int tries = 0; tries < 12; ++tries) {
            const Vec2 middle = stations()[dice_() % stations().size()]->node().canvasRect().middle();
            if (gardenView().contains(middle)) return middle;
        }
        return anywhere();
    }

    void move(Finger& finger) {
        Input& input = world().input;
        const double now = world().clock.game;
        if (finger.down) {
            const double part = std::min(1., (now - finger.began) / (finger.arrives - finger.began));
            input.move(finger.id, mix(finger.from, finger.to, float(part)));
        }
        if (now < finger.next) return;
        if (finger.down && chance(0.7f)) {
            chance(0.05f) ? input.cancel(finger.id) : input.release(finger.id);
            finger.down = false;
            finger.next = now + between(0, chance(0.8f) ? 1.f : 12.f);
            return;
        }
        finger.from = finger.down ? finger.to : touch(finger.id);
        finger.down = true;
        finger.to = chance(0.15f) ? finger.from : somewhereToGo();
        finger.began = now;
        finger.arrives = now + between(0.05f, 0.7f);
        finger.next = finger.arrives + (chance(0.5f) ? 0 : between(0, 4));
    }

    Vec2 touch(int finger) {
        const GardenCharacter& who = *both_[dice_() % 2];
        const bool mayLook = InputController::canInput() && std::ranges::none_of(both_, &GardenCharacter::isInTheAir);
        if (mayLook && !gardenView().contains(tummyOf(who)) && chance(0.5f)) lookAt(who);
        const Vec2 tummy = tummyOf(who);
        const Vec2 at = chance(0.7f) && gardenView().contains(tummy) && tummy.y < 180 ? tummy : anywhere();
        world().input.press(finger, at);
        return at;
    }

    void step(float seconds = Frame) {
        const Station* before[]{both_[0]->station(), both_[1]->station()};
        world().step(seconds);
        for (std::size_t i = 0; i < 2; ++i) {
            const GardenCharacter& who = *both_[i];
            if (!Rect{-100, -400, gardenContent().rect().w + 200, 800}.contains(who.place()) || !who.node().isShown())
                demand(false, who.node().name() + " is lost");
            if (who.station()) visited_.insert(who.station());
            snatched_ += before[i] && who.isInTheAir();
            flights_ += who.isInTheAir() && std::abs(who.node().turn()) > 5;
        }
        if (both_[0]->isInTheAir() && both_[1]->isInTheAir()) demand(false, "both are in the air");
        crowded_ = isCrowded() ? crowded_ + seconds : 0;
        if (crowded_ > StepsAside) demand(false, "one stands where the other one plays");
        if (both_[0]->station() && both_[0]->station() == both_[1]->station()) demand(false, "both share a station");
    }

    bool isCrowded() const {
        return std::ranges::any_of(both_, &GardenCharacter::station) &&
               std::ranges::any_of(both_, &GardenCharacter::IsCharcterIdleOrIdleWalking) &&
               std::abs(both_[0]->place().x - both_[1]->place().x) < Width;
    }

    template <class Condition> void await(Condition holds, const std::string& otherwise) {
        for (float waited = 0; waited < LongestAct && !holds(); waited += Frame) step();
        demand(holds(), otherwise);
    }

    // Leaves the finger down.
    void stroke(Vec2 from, Vec2 by) {
        world().input.press(0, from);
        for (int i = 0; i <= 6; ++i) {
            world().input.move(0, from + by * (float(i) / 6));
            step();
        }
    }

    void checkAtRest() {
        step();
        for (const GardenCharacter* who : both_)
            await([who] { return who->IsCharcterIdleOrIdleWalking(); }, who->node().name() + " is stuck");
        for (const Ref<Station>& station : stations())
            await([&station] { return station->IsactivityFree(); }, station->node().name() + " stays busy");
        await(InputController::canInput, "the input gate stays closed");
        for (int i = 0; i < 12; ++i) step(); // the last landing is over
        for (const GardenCharacter* who : both_) {
            const Vec2 feet = who->place(), scale = who->node().scale();
            demand(feet.y >= Band::BGLayer - 1 && feet.y <= furthestBack(feet.x) + 1,
                   who->node().name() + " is off the grass");
            demand(scale.x > 0.84f && scale.x < 1.01f && scale.y == scale.x && std::abs(who->node().turn()) < 1,
                   who->node().name() + " is out of shape");
        }

        BackGroundMoving::Instance().scrollTo(2000);
        step(); // an arrow's glide that still ran has ended
        stroke({100, 300}, {-200, 0});
        demand(BackGroundMoving::Instance().scrolled() > 2100, "the garden does not scroll");
        world().input.release(0);
        step();

        // One may stand before the other, so either will do.
        const GardenCharacter& who = *both_[dice_() % 2];
        lookAt(who);
        step();
        const Vec2 face = who.node().need("Face_Midle").position();
        const Node* touched = world().nodeAt(face);
        const std::string under = touched ? touched->path() : "nothing";
        stroke(face, {0, 40});
        demand(std::ranges::any_of(both_, &GardenCharacter::isInTheAir),
               who.node().name() + " cannot be lifted at " + under);
        world().input.release(0);
        step();
    }

    std::vector<GardenCharacter*> both_ = gardenContent().allInChildren<GardenCharacter>();
    std::mt19937 dice_{world().stream("romp")};
    Finger fingers_[2]{{0}, {1}};
    std::set<const Station*> visited_;
    int snatched_ = 0, flights_ = 0;
    float crowded_ = 0; // for how long
};

const Probe romp{"romp", [](std::string_view minutes) -> std::string {
                     try {
                         Romp().play(std::stof(std::string(minutes)));
                         return {};
                     } catch (const std::runtime_error& trouble) {
                         return trouble.what();
                     }
                 }};

} // namespace
} // namespace abacoro::garden
