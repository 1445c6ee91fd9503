// A page of the exercise book with one column sum on it: the digits, the boxes to fill, and a pencil. The game has one
// and so has its help. Ones stand on the right in every language, also where all else is mirrored.
#pragma once

#include "core/game/Speech.h"
#include "modes/column/sums/Questions.h"
#include "stage/scene/Component.h"

namespace abacoro::column {

class Sheet : public Component {
public:
    // A fresh page. With notes the column stands aside to make room for them.
    void show(const ColumnSum& sum, bool withNotes);
    const ColumnSum& sum() const { return sum_; }
    // The digits and the sign come one after the other.
    void fadeInQuestion();

    // A blank page comes down over this one, within that time.
    Routine turnPage(float time);
    // Which column stands out: a state of the machine "Column/TextPanel".
    void light(std::string_view state);

    // One box at a time has the ring: it is filled next. Small boxes show only when it gets to them.
    void ring(Cell box);
    void clearRing();
    // A copy of the box's digit flies there from a point of the canvas and stays, pale, until the box is filled.
    void suggest(Cell box, Vec2 from, float flight);
    // The child's digit, with sparks.
    void fill(Cell box);
    // The pencil's.
    void write(Cell box);
    // The digit of the upper number that this box takes the place of.
    void crossOutBelow(Cell box);

    // The digit there swells for a moment. Gives its place on the canvas.
    Vec2 pointOut(Cell cell);

protected:
    void created() override { pencilRest_ = pencil_->anchored(); }

private:
    Node& at(Cell cell) const;
    void setDigit(Cell box);
    Routine scribble(Vec2 at);

    ColumnSum sum_;
    Vec2 pencilRest_;
    Ref<Node> ring_;
    Speech speech_{*this};
    Child<Node> TextPanel{this, "BoxParent/TextPanel"};
    Child<Node> nextPage_{this, "NextPage"};
    Child<Node> BoxParent{this, "BoxParent"};
    Child<Node> Box_Localized{this, "BoxParent/Box_Localized"};
    Child<Node> sign_{this, "BoxParent/SignText"};
    Child<Node> CrossLine_BorrowTense{this, "BoxParent/CrossLine_BorrowTense"};
    Child<Node> CrossLine_BorrowOnce{this, "BoxParent/CrossLine_BorrowOnce"};
    Child<Node> Level_1Parent{this, "Level_1Parent"};
    Child<Node> doodles_{this, "Doodles"};
    Child<Node> pencil_{this, "Pencil"};
};

} // namespace abacoro::column
