// One row on the river: two rafts with an addition each, and between them a lily pad that waits for its sign.
#pragma once

#include "base/Stage.h"
#include "modes/counting/sums/Comparison.h"
#include "stage/scene/Component.h"
#include "stage/text/Text.h"

namespace abacoro::counting::sums {

class CompareRow : public Component {
public:
    // Unsolved, and faint until it is asked.
    void write(const CompareRowData& row);
    void ask();
    void refuse();
    // The sign lands, and each sum leaps over its addition as a fish, the larger sum as the larger fish.
    void solve();
    // Its additions are faint again; the fish and the crocodile stay to be looked at.
    void stepBack();

    Node& gap() const { return *gap_; }
    bool isUnder(const Node& chip) const;

protected:
    void created() override;

private:
    Routine feedCrocodile();
    void fade(float opacity);

    float largestDigits_ = 0;
    Child<Text> leftText_{this, "Left/Expression/Text"}, rightText_{this, "Right/Expression/Text"};
    Child<Node> left_{this, "Left"};
    Child<Node> right_{this, "Right"};
    Child<Node> gap_{this, "QuestionBox"};
    Child<Node> placed_{this, "Placed"};
    Child<Node> crocodile_{this, "Placed/Crocodile"};
};

} // namespace abacoro::counting::sums
