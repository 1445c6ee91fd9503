#include "modes/puzzles/picturesums/Lines.h"

#include <cctype>

#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "core/game/TextWidth.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"
#include "stage/widgets/Picture.h"

namespace abacoro::puzzles::picturesums {
namespace {

void writeLetters(Node& node, const std::string& word) {
    if (!std::isdigit(static_cast<unsigned char>(word.front()))) return node.need<Text>().setText(word);
    ArabicLanguageController::showNumber(node.need<Text>(), word);
    widenToText(node.need<Text>());
}

} // namespace

float writeLine(Node& holder, const Line& line, const Pictures& pictures, std::string_view letters, float gap) {
    destroyChildren(holder);
    for (const std::string& word : line) {
        const int thing = thingOf(word);
        Node* made = spawn(thing < 0 ? letters : "Templates/PictureSums/Thing", holder);
        if (!made) continue;
        if (thing < 0) {
            writeLetters(*made, word);
        } else {
            made->setName(word);
            made->need<Picture>("Image").setImage(pictures[std::size_t(thing)]);
        }
    }
    return lineUp(holder, gap);
}

} // namespace abacoro::puzzles::picturesums
