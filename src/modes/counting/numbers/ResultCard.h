// The card that sums up a solved board in a picture and a line. It waits hidden on the board.
#pragma once

#include <string>

#include "base/Stage.h"
#include "stage/text/Text.h"
#include "stage/widgets/Picture.h"

namespace abacoro::counting {

class ResultCard : public Component {
public:
    // Pops up. `line` is in the order in which it is seen, `plain` in that of reading and in Western digits.
    void present(const std::string& picture, std::string line, std::string plain);
    void nod(); // at a word that is spoken

private:
    Child<Picture> object_{this, "object"};
    Child<Text> text_{this, "text/Text"};
};

} // namespace abacoro::counting
