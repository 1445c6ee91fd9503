#include "base/Stage.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro {
namespace {

// A button that is an answer. Who drags it off, as pieces are dragged to their places on other boards, has chosen it,
// too; over another blank than the asked one, only that blank. Who slides on to another answer has chosen neither, and
// nobody has chosen what only came to stand there under the finger.
class ChoiceButton : public Button {
public:
    void onClick(const Pointer&) override {}
    void onDown(const Pointer&) override { read_ = written(); }
    void onUp(const Pointer& pointer) override {
        if (pointer.isTakenAway) return;
        const Node* under = world().nodeAt(pointer.position);
        Button* other = under ? under->getInParents<Button>() : nullptr;
        if (other == this) other = nullptr;
        if (dynamic_cast<ChoiceButton*>(other)) return;
        const Ref<ChoiceButton> self = *this;
        if (other) other->press();
        if (self && written() == read_) press();
    }

private:
    std::string written() const {
        const Text* text = node().getInChildren<Text>();
        return text ? text->plain() : "";
    }
    std::string read_;
};
const ComponentType<ChoiceButton> type{"ChoiceButton"};

} // namespace
} // namespace abacoro
