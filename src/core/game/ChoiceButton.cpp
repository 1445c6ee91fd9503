#include <algorithm>

#include "core/game/Game.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro {
namespace {

// Marks what answers belong on, such as the board with the sum.
class AnswerPlace : public Component {};
const ComponentType<AnswerPlace> placeType{"AnswerPlace"};

// A button that is an answer. Who drags it to its place, as the pieces of other boards, has chosen it, too; over
// another blank than the asked one, only that blank. Let go on anything else it is not chosen, unless its game has no
// such place: a fish is pulled anywhere. Nor is what only came to stand there under the finger.
class ChoiceButton : public Button {
public:
    void onClick(const Pointer&) override {}
    void onDown(const Pointer&) override { read_ = written(); }
    void onUp(const Pointer& pointer) override {
        if (pointer.isTakenAway) return;
        const Node* under = world().nodeAt(pointer.position);
        Button* other = under ? under->getInParents<Button>() : nullptr;
        const Ref<ChoiceButton> self = *this;
        if (other != this) {
            if (dynamic_cast<ChoiceButton*>(other) || !belongsAt(pointer.position)) return;
            if (other && other->node().get<AnswerPlace>()) other->press(); // a blank
        }
        if (self && written() == read_) press();
    }

private:
    // The places that are nearest to it in the tree are its own: in the duel each child has a board.
    bool belongsAt(Vec2 point) const {
        for (const Node* around = node().parent(); around; around = around->parent()) {
            const std::vector<AnswerPlace*> places = around->allInChildren<AnswerPlace>();
            if (!places.empty())
                return std::ranges::any_of(places, [point](const AnswerPlace* place) {
                    return place->node().isShown() && place->node().canvasRect().contains(point);
                });
            if (around->get<Game>()) break;
        }
        return true;
    }
    std::string written() const {
        const Text* text = node().getInChildren<Text>();
        return text ? text->plain() : "";
    }
    std::string read_;
};
const ComponentType<ChoiceButton> type{"ChoiceButton"};

} // namespace
} // namespace abacoro
