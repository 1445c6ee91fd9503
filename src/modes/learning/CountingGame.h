// "Adding Fun" and "Subtracting Fun": the sum lies on the table as things that can be counted by tapping them. Of a
// subtraction, what is taken away fades.
#pragma once

#include "modes/learning/QuizGame.h"

namespace abacoro::learning {

class CountingGame : public QuizGame {
public:
    CountingGame() : QuizGame("GameplayBoard/TopPanel", "BlackBoard") {}

protected:
    Routine showBoard(bool isReplay) override;
    Routine showThings() override;
    Routine clearBoard() override;
    Drop judge(Piece& piece) override;
    Routine hint() override;
    void tapped(Node& hit) override;
    const char* announcement() const override;
    int firstPlace() const override { return 0; }

private:
    struct Thing {
        Ref<Node> node;
        bool isTakenAway = false, isCounted = false;
    };
    void chooseThings();
    Routine layOut(const char* panel, Rect area, Color color, int count, std::string picture, float largest);
    Routine takeAway();
    void count(Thing& thing);
    void restAfter(float pause);
    void pulseThings();

    std::vector<Thing> things_;
    int thingKind_ = 0;  // one of twenty
    int variant_ = 1;    // how the things lie, 1 to 5
    int NumberCount = 0; // counted since the last rest
    int HintCount = 0;
    bool ISObjectClicked = false; // the child has found out that things can be tapped
};

} // namespace abacoro::learning
