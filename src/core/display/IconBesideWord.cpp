// <IconBesideWord gap="10"/> on a button with the children "Icon" and "Label": the two stand in its middle together,
// however long the word is, and the icon comes first in the direction of reading.
#include "content/locale/ArabicLanguageController.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"

namespace abacoro {
namespace {

class IconBesideWord : public Component {
public:
    void read(const Attributes& attributes) override { gap_ = attributes.number("gap", gap_); }

protected:
    void arrange() override {
        const float icon = icon_->size().x + gap_, word = label_->block().needed().x;
        const float side = ArabicLanguageController::direction();
        icon_->setAnchored({-side * (word + gap_) / 2, icon_->anchored().y});
        label_->node().setAnchored({side * icon / 2, label_->node().anchored().y});
    }

private:
    Child<Node> icon_{this, "Icon"};
    Child<Text> label_{this, "Label"};
    float gap_ = 10;
};

const ComponentType<IconBesideWord> type{"IconBesideWord"};

} // namespace
} // namespace abacoro
