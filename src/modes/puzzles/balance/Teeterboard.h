// The plank on its pedestal, with three weights and the slot for a fourth. In right-to-left languages the slot is at
// the left end, and the plank tips the other way.
#pragma once

#include <vector>

#include "base/Stage.h"
#include "modes/puzzles/balance/Equations.h"
#include "modes/puzzles/balance/Swings.h"
#include "stage/scene/Node.h"

namespace abacoro::puzzles::balance {

class Teeterboard : public Component {
public:
    // The numbers come, the slot asks, and the plank tips.
    void ask(const BalanceEquationData& equation);
    // The slot becomes like this weight, and the plank levels out.
    void answerRight(int answer, const Node& weight, bool staysLevel);
    // The number stands in the slot while the plank bobs; then the slot asks again.
    void answerWrong(int picked, int answer);

    void leave(); // the ring is free for a reward
    // It goes out to the left, unless it has left already, and comes in from the right. 3 s.
    void passBy();
    void clearNumbers();
    void emptySlot(const Node& look);

    Node& slot() const { return *answerSlot_; }
    std::vector<Ref<Node>> blocks() const; // in the order of reading

protected:
    void created() override;

private:
    void move(Routine motion);
    Routine swing(Swing tilts);
    Routine bobAndAskAgain(Swing bobs);
    void askInSlot();
    void showInSlot(int number, std::string_view verdict);

    float side_ = 1; // -1 where it is mirrored
    Child<Node> balanceBoard{this, "Block_Base"};
    Child<Node> equals_{this, "Block_Base/Equals"};
    Child<Node> slotBlock_{this, "Block_Base/Block_4"};
    Child<Node> slotWeight_{this, "Block_Base/Block_4/Weight"};
    Child<Node> answerSlot_{this, "Block_Base/AnswerSlot"};
};

} // namespace abacoro::puzzles::balance
