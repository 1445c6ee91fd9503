// What happens to each kind of fish that is tapped. A number fish ends in the aquarium; the special ones get away.
#include "base/InputController.h"
#include "modes/racefishshop/fishing/Dolphin.h"
#include "modes/racefishshop/fishing/FishingMode_GamePlay.h"

namespace abacoro::racefishshop::fishing {
namespace {
constexpr const char* Throwing = "Fish/Tk_N_Collect_Right_P";

// Seconds. Tovik's clips are made to these times.
constexpr float Throws = 0.63f, Flicks = 0.3f, ReelsIn = 1, Lifts = 1, Settles = 0.3f;
constexpr float CatchBlock = 5, TapBlock = 1.5f;
constexpr float WhaleBlock = 4.4f, WhalePulls = 3.4f, ElectricBlock = 5.4f, CurrentFlows = 3.2f, JerksFree = 0.6f;
constexpr float CrabBlock = 4, CrabRises = 0.8f, CrabAims = 0.65f, CrabCuts = 0.25f, LineSnaps = 0.2f, CrabLeaves = 10;
constexpr float PufferBlock = 3.4f, PufferTurns = 0.3f, PufferAims = 0.2f, PufferBreathes = 0.3f, PufferSpits = 1.2f;
constexpr float Hovers = 0.2f, Falls = 0.3f, Flees = 5;

constexpr float SizeOnHook = 0.6f, SizeOverBowl = 0.45f;
constexpr float CrabStopsShort = 0.2f; // of the hook's way
constexpr float PufferTilt = 12;       // degrees

// The turn at which it hangs by its mouth.
float headUp(const FishController& fish) { return std::copysign(80.f, -fish.node().scale().x); }
} // namespace

Routine FishingMode_GamePlay::episodeOf(FishController& fish) {
    using enum FishController::FishType;
    InputController::DisableInputForDelay(fish.fishType == Normal ? CatchBlock : TapBlock);
    switch (fish.fishType) {
    case Whale:
        return catchWhale(fish);
    case Electric:
        return catchElectricFish(fish);
    case Crab:
        return catchCrab(fish);
    case Puffer:
        return catchPuffer(fish);
    case Dolphin:
        return watchDolphin(fish);
    default:
        return RightClickAnimation(fish);
    }
}

Routine FishingMode_GamePlay::RightClickAnimation(Fish fish) {
    speech.effect("RightAnswer");
    boat_->act({Throwing});
    co_await boat_->cast(*fish, Throws);

    boat_->hookUp(*fish);
    boat_->reel();
    fish->hideNumber(Settles);
    fish->resize(SizeOnHook, ReelsIn);
    turnTo(fish->node(), headUp(*fish), ReelsIn / 2);
    trigger(fish->picture(), "Wriggle");
    co_await boat_->pullIn(ReelsIn);

    Popup_Question->set("isOpen", 0);
    boat_->act({"Fish/Tk_N_Collect_Right_R"});
    co_await fish->resize(SizeOverBowl, Lifts);
    co_await boat_->keep(fish);
    co_await seconds(Settles);
}

// ---- two that swim on with the hook in their mouth

Routine FishingMode_GamePlay::catchWhale(Fish whale) {
    speech.effect("Big_Fish Touch");
    boat_->act({"Fish/Tk_N_BigFish_Push"});
    co_await boat_->cast(*whale, Flicks);
    InputController::DisableInputForDelay(WhaleBlock);
    co_await seconds(WhalePulls);
    boat_->driftBack();
    co_await letGo(whale);
}

Routine FishingMode_GamePlay::catchElectricFish(Fish fish) {
    boat_->act({"Fish/Tk_N_Electric_Shock"});
    co_await boat_->cast(*fish, Flicks);
    InputController::DisableInputForDelay(ElectricBlock);
    speech.effect("Fishing_Electric");
    boat_->showCurrent(true);
    co_await seconds(CurrentFlows);
    boat_->showCurrent(false);
    co_await letGo(fish);
}

Routine FishingMode_GamePlay::letGo(Fish fish) {
    boat_->act({Throwing});
    fish->swimOff(Flees);
    boat_->pullIn(ReelsIn);
    co_await seconds(JerksFree);
    boat_->reel();
    co_await seconds(ReelsIn - JerksFree);
    boat_->rest();
}

// ---- two that come up with it

Routine FishingMode_GamePlay::catchCrab(Fish crab) {
    boat_->act({"Fish/Tk_N_Crab", "Fish/Tk_N_Laugh"});
    co_await boat_->cast(*crab, Flicks);
    InputController::DisableInputForDelay(CrabBlock);
    boat_->hookUp(*crab);
    turnTo(crab->node(), headUp(*crab) / 3, CrabRises);
    boat_->pullIn(CrabRises, CrabStopsShort);
    co_await seconds(CrabAims);
    trigger(crab->picture(), "Cut");
    co_await seconds(CrabCuts);
    speech.effect("Crab Cut Door");
    boat_->unhook();
    boat_->pullIn(LineSnaps).delay(Hovers);
    start(dropBack(crab, CrabLeaves));
}

Routine FishingMode_GamePlay::catchPuffer(Fish puffer) {
    trigger(puffer->picture(), "Fire");
    speech.effect("Puffer Fish Touch_Change");
    boat_->act({Throwing});
    co_await boat_->cast(*puffer, Throws);
    InputController::DisableInputForDelay(PufferBlock);
    boat_->hookUp(*puffer);
    boat_->reel();
    turnTo(puffer->node(), headUp(*puffer), ReelsIn);
    co_await boat_->pullIn(ReelsIn);

    boat_->unhook();
    boat_->act({"Fish/Tk_N_Water_Face"});
    scaleXTo(puffer->node(), -1, PufferAims); // it looks at him
    turnTo(puffer->node(), PufferTilt, PufferTurns);
    moveCanvasTo(puffer->node(), boat_->beforeHisFace(), PufferTurns).ease(Ease::OutBack);
    co_await seconds(PufferAims);
    speech.effect("Puffer Fish mouthWater Throw");
    trigger(puffer->picture(), "splash");
    co_await seconds(PufferBreathes);
    boat_->splashHisFace();
    co_await seconds(PufferSpits);
    scaleXTo(puffer->node(), -puffer->heading(), Falls).delay(Hovers);
    start(dropBack(puffer, Flees));
}

Routine FishingMode_GamePlay::dropBack(Fish fish, float swimsOffIn) {
    objContent->takeBack(*fish);
    co_await seconds(Hovers);
    turnTo(fish->node(), 0, Falls);
    co_await moveYTo(fish->node(), fish->lane(), Falls).ease(Ease::InOutQuad);
    fish->swimOff(swimsOffIn);
}

// ---- and one that needs none. It counts at once, and the child may fish on while it plays.

Routine FishingMode_GamePlay::watchDolphin(Fish dolphin) {
    if (dolphin->node().need<Dolphin>().perform(dolphinsSeen_++) == DolphinState::Dance)
        boat_->act({"Fish/Tk_N_Dolphin_Dance_P", "Fish/Tk_N_Dolphin_Dance", "Fish/Tk_N_Dolphin_Dance_R"});
    else
        boat_->act({"Fish/Tk_N_Dolphin_Jump"});
    co_return;
}

} // namespace abacoro::racefishshop::fishing
