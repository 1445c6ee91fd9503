// Fishing. Tovik thinks of a sum, and the child taps the fish that carries its result. After five catches comes the fun
// level: five more, of any fish at all. It has no end, no Next button and no rewards.
//
// The whole story runs on this component, so that leaving ends it: FishingMode_GamePlay.cpp tells its course, and
// Catches.cpp what happens to each kind of fish.
#pragma once

#include "core/game/Game.h"
#include "modes/racefishshop/fishing/Boat.h"
#include "modes/racefishshop/fishing/FishingModeContent.h"
#include "modes/racefishshop/fishing/Progress.h"
#include "stage/widgets/Machine.h"

namespace abacoro::racefishshop::fishing {

class FishingMode_GamePlay : public Game {
public:
    // Whether a tap on this fish would count now.
    bool takes(const FishController& fish) const { return takesAnswers() && fish.takesTaps(); }

protected:
    void activated() override;
    void started() override;
    Routine nextRound(From from) override;

private:
    using Fish = Ref<FishController>;
    Questions& questions() const { return objContent->questions; }

    Routine LoadData();
    void SetCurrentQuestion();
    void openBubble();
    Routine HandHelp();
    FishController* rightFishInSight() const;
    void OnFishButtonClick(FishController& fish);
    Routine catchAndGoOn(Fish fish);
    void beginFunLevel();
    void awaitFunCatch();
    Routine OnFunLevelCompleted();

    Routine episodeOf(FishController& fish);
    Routine RightClickAnimation(Fish fish);
    Routine catchWhale(Fish whale);
    Routine catchElectricFish(Fish fish);
    Routine letGo(Fish fish);
    Routine catchCrab(Fish crab);
    Routine catchPuffer(Fish puffer);
    Routine dropBack(Fish fish, float swimsOffIn);
    Routine watchDolphin(Fish dolphin);

    int dolphinsSeen_ = 0;
    Child<FishingModeContent> objContent{this, "MainContent"};
    Child<Boat> boat_{this, "MainContent/Boat"};
    Child<Progress> progress_{this, "MainContent/ProgressPanel"};
    Child<Machine> Popup_Question{this, "MainContent/Popup_Question"};
    Child<Node> QuestionContent{this, "MainContent/Popup_Question/Cloud/QuestionContent"};
};

} // namespace abacoro::racefishshop::fishing
