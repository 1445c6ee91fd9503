// What lies over the race: the starting lights, the sum with its three answers, and the stopwatch. It shows what it is
// told; the game judges.
#pragma once

#include <vector>

#include "core/game/AnswerButton.h"
#include "core/game/Equation.h"
#include "core/game/Speech.h"

namespace abacoro::racefishshop::race {

class CarModeUIHandler : public Component {
public:
    Event<AnswerButton&> answerClicked;

    Routine countDown(); // three, two, one, green; the lights then leave by themselves
    void ask(const Equation& equation, const std::vector<int>& answers);
    Node& answerWith(int number) const;
    void showAnswer(AnswerButton& pressed, bool isRight);
    void sparkle();
    void leave(std::string_view topState);

    void showTimer(int secondsLeft);
    void hideTimer() { timer_->setActive(false); }

protected:
    void created() override;

private:
    Routine lightLamps();

    Speech speech_{*this};
    Child<Machine> top_{this, "Top"}, bottom_{this, "Bottom"};
    Child<Text> first_{this, "Top/Sum/First"}, sign_{this, "Top/Sum/Sign"}, second_{this, "Top/Sum/Second"};
    Child<Text> right_{this, "Top/Sum/Slot/Right"}, wrong_{this, "Top/Sum/Slot/Wrong"};
    Child<Node> timer_{this, "Timer"}, lights_{this, "CountDown"};
};

} // namespace abacoro::racefishshop::race
