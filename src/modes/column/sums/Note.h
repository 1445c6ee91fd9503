// A small equation beside the column, on a slip of paper: "6 + 7 = 13". It is laid out whole and then shown term by
// term. In languages that are written from right to left it runs that way.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Stage.h"
#include "modes/column/sums/Questions.h"
#include "stage/scene/Component.h"

namespace abacoro::column {

struct Term {
    std::string text;         // a number or a sign
    std::optional<Cell> from; // where the number stands in the column, if it does
};

// Template attributes: the colours ones and tens.
class Note : public Component {
public:
    // Numbers have the colour of their column; the first of two digits is always a ten.
    void lay(const std::vector<Term>& terms, bool ofTens);
    // It pops up in its place, or hops there from a point of the canvas.
    void reveal(int term, std::optional<Vec2> from);
    // On the canvas: the last digit of the result, or its first.
    Vec2 resultDigit(bool last) const;
    void clear();

    void read(const Attributes& attributes) override;

private:
    void addElement(const std::string& text, bool ofTens);

    Color ones_, tens_;
    Child<Node> equationElement{this, "equationElement"};
    Child<Node> terms_{this, "Terms"};
};

} // namespace abacoro::column
