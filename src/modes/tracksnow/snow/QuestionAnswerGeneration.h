// The sums of one climb, and the sign on the hill that shows them: the target on its badge, and beside it the snowballs
// that have been taken so far.
#pragma once

#include <vector>

#include "core/game/Speech.h"
#include "modes/tracksnow/snow/Rules.h"
#include "stage/scene/Event.h"
#include "stage/widgets/Machine.h"

namespace abacoro::tracksnow::snow {

class QuestionAnswerGeneration : public Component {
public:
    // Draws four targets, and announces the first.
    void Init();
    // Takes the number into the sum, unless it is too large.
    bool ValidAnswer(int number);
    // After the snowball that finished a sum has been named: celebrates it, and goes on to the next target.
    void Resetter(float afterSpeech);

    const Sum& sum() const { return sum_; }
    int correctAnsCount() const { return correctAnsCount_; }
    // From a finished sum until the next target stands on its badge.
    bool isCelebrating() const { return isCelebrating_; }
    Event<> matched;

protected:
    void created() override;

private:
    void showSum();
    void showTarget();
    void showLarge(std::string_view state);
    Routine sayTarget(float delay);
    Routine announce();
    Routine celebrate();

    Child<Machine> sign_{this, "Sign"};
    Child<Node> textQuesiton_{this, "Sign/Badge/Target"};
    Child<Node> TopPanel_{this, "Sign/TopPanel"};
    Child<Node> toAdd_{this, "Sign/ToAdd"}; // until the first number stands there
    Child<Machine> numberAnimation_{this, "Sign/numberAnimation"};
    Speech speech_{*this};

    std::vector<int> questionList_;
    Sum sum_;
    int correctAnsCount_ = 0;
    bool isCelebrating_ = false;
};

} // namespace abacoro::tracksnow::snow
