// The ones of a column sum as beads, in two lines of ten: they show why a ten is carried, and what a borrowed one is.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro::column {

// Template attributes: the colours ones, more (of ones that are added to others) and tens.
class Beads : public Component {
public:
    static constexpr int Line = 10;

    void clear();
    // So many more pop up, from that place on.
    void lay(int first, int count);
    // The full first line closes up to a ten.
    void bundle();
    // A ten comes from that point of the canvas into the first line, and falls apart into ones.
    void fetchTen(Vec2 from);
    void breakTen();
    // So many before that place fade to shadows.
    void takeAway(int end, int count);

    void read(const Attributes& attributes) override;

private:
    Node& bead(int index) const;
    void regroup(float pitch, Color color, float seconds);

    Color ones_, more_, tens_;
    Child<Node> first_{this, "First"};
    Child<Node> second_{this, "Second"};
    Child<Node> stick_{this, "First/Stick"};
};

} // namespace abacoro::column
