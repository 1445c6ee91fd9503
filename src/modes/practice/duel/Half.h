// One child's half of the field: the sum, four shirts with answers, the score, and the friend who cheers for this team.
// It shows what it is told and judges nothing.
#pragma once

#include <array>
#include <string>

#include "base/Stage.h"
#include "modes/practice/duel/Questions.h"
#include "stage/figure/Figure.h"
#include "stage/text/Text.h"

namespace abacoro::practice::duel {

class Half : public Component {
public:
    Event<Node&> tapped; // with the shirt
    static int valueOf(const Node& shirt);
    const std::string& side() const { return side_; } // "Left" or "Right", as the names of its nodes end

    // ---- before the first sum
    void openCountdown();
    void showCountdown(int number);
    void hideCountdown(); // the digit only
    void kickOff();

    // ---- a sum
    void showScore(int won);
    void showCounter(std::size_t number);
    void sparkle(); // hides the change from one sum to the next
    void ask(const Equation& sum, const Options& options);
    void popShirts();
    void answerRight(Node& shirt);
    void answerWrong(Node& shirt);
    void showAnswer(int answer);

    // The friend plays a clip and then watches again; or goes on with it.
    void react(const std::string& clip);
    void keepOn(const std::string& clip);
    // Makes room for the result.
    void clear();

    void read(const Attributes& attributes) override;

protected:
    void created() override;

private:
    void fitEquation();

    std::string side_;
    Ref<Node> equation_, answers_;
    Ref<Text> score_, counter_, countdown_;
    std::array<Ref<Node>, std::tuple_size_v<Options>> shirts_;
    Child<Node> boards_{this, "Boards"}, ball_{this, "Ball"}, goal_{this, "Boards/Score/Goal"};
    Child<Node> waitingBall_{this, "CountDown/Ball"};
    Child<Figure> friend_{this, "Friend"};
};

} // namespace abacoro::practice::duel
