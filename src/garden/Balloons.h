// The bunch on the balloon stand. A friend pins the first balloon, the child pops the others, and ten seconds after
// the last one they grow back.
#pragma once

#include <vector>

#include "base/Stage.h"
#include "stage/scene/Component.h"
#include "stage/scene/Event.h"

namespace abacoro::garden {

class Balloons : public Component {
public:
    // The last balloon and its string are gone, however that came about.
    Event<> allPopped;
    int RopeCount = 0; // strings that are gone, of six

    // All are there and none is in play: the stand takes a visitor.
    bool isReady() const { return state_ == State::Ready; }
    // The pin is out: the first balloon pops in 1.2 s, and soon after the others can be tapped.
    void FirstBallonpopupAnimation();
    // Pops the rest if the child has not popped one for ten seconds.
    void PopAllTheBallons();
    // Pops the rest now: the visitor has been lifted away.
    void PopBallonsInBetween();

protected:
    void created() override;

private:
    enum class State { Ready, InPlay, PoppingAll, Growing };

    void OnBallonButtonClicked(Node& balloon);
    Routine pinFirst();
    Routine AutopopUpballoonWithDelay();
    Routine dropString(Ref<Node> string);
    void refill();
    Routine SpawnBallonsAgain();
    void PopBallons(Node& balloon);
    void letTap(bool on);

    Child<Node> bunch_{this, "Bunch"};
    std::vector<Ref<Node>> Ballons; // the first is the one for the pin
    State state_ = State::Ready;
    double LastballonPopTime = 0;
    int pops_ = 0;
};

} // namespace abacoro::garden
