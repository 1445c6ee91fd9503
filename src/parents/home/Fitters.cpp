// Small components by which the templates of the home tab follow the language.
#include "content/locale/ArabicLanguageController.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"

namespace abacoro::parents {
namespace {

// Stands as far on the other side of the middle in languages that run from the right.
class ChangesSide : public Component {
protected:
    void created() override { x_ = node().anchored().x; }
    void frame() override { node().setAnchored({x_ * ArabicLanguageController::direction(), node().anchored().y}); }

private:
    float x_ = 0;
};
const ComponentType<ChangesSide> side{"ChangesSide"};

// Gives its node the height of the text on it.
class AsHighAsItsText : public Component {
protected:
    void frame() override { node().setSize({node().size().x, text_->block().needed().y}); }

private:
    Child<Text> text_{this, ""};
};
const ComponentType<AsHighAsItsText> paragraph{"AsHighAsItsText"};

} // namespace
} // namespace abacoro::parents
