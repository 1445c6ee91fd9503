// The help of the column games: a second exercise book over the game, in which Tovik works the child's own sum through
// from beginning to end. Its button or the back key closes it.
#pragma once

#include "modes/column/sums/Lesson.h"
#include "stage/widgets/Controls.h"

namespace abacoro::column {

class ColumnHelp : public Component {
public:
    // Puts a copy of a game's hidden help on top of the screens.
    static void open(const Node& content, const ColumnSum& sum);
    static bool isOpen();

protected:
    void created() override;
    void deactivated() override;

private:
    Routine workThrough();
    void CloseHelpContent();

    bool tovikWasQuiet_ = false;
    Child<Sheet> sheet_{this, "WindowContent/Sheet"};
    Child<Lesson> lesson_{this, "WindowContent/Sheet"};
    Child<Button> close_{this, "WindowContent/btn_Close"};
};

} // namespace abacoro::column
