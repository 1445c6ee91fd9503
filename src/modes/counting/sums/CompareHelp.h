// The help: the row that is asked, worked out. Each addition is a shoal of little fish in two colours, and the
// crocodile between them turns to the larger one. Below stands the same in plain numbers and a plain sign.
#pragma once

#include "base/Stage.h"
#include "core/game/Speech.h"
#include "modes/counting/sums/Comparison.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro::counting::sums {

class CompareHelp : public Component {
public:
    void show(const CompareRowData& row);
    bool isOpen() const { return node().isShown(); }
    // What the back key does.
    void CloseHelpContent();

protected:
    void created() override;

private:
    void CloseHelpContentDirect();
    Routine explain(CompareOperatorType sign);

    Speech speech_{*this};
    Child<Node> left_{this, "Card/Row/Left"};
    Child<Node> right_{this, "Card/Row/Right"};
    Child<Node> crocodile_{this, "Card/Row/Crocodile"};
    Child<Text> Operator{this, "Card/Row/Operator"};
    Child<Button> closeBtnHelp{this, "Card/closeBtnHelp"};
};

// Tells what the crocodile does about this sign.
void tellAbout(CompareOperatorType sign, Speech& speech);

} // namespace abacoro::counting::sums
