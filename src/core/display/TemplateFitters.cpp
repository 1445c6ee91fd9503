// Small components by which templates follow the language and the shape of the screen.
#include <algorithm>

#include "content/locale/ArabicLanguageController.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"

namespace abacoro {
namespace {

// Stands as far on the other side of the middle in languages that run from the right.
class ChangesSide : public Component {
protected:
    void created() override { x_ = node().anchored().x; }
    void arrange() override { node().setAnchored({x_ * ArabicLanguageController::direction(), node().anchored().y}); }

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

// <RoomFor height="600" child="Balloon"/>: the child is shown only where its node is at least so high.
class RoomFor : public Component {
public:
    void read(const Attributes& attributes) override {
        height_ = attributes.number("height");
        name_ = attributes.text("child");
    }

protected:
    void created() override { child_ = &node().need(name_); }
    void frame() override { child_->setActive(node().rect().h >= height_); }

private:
    float height_ = 0;
    std::string name_;
    Ref<Node> child_;
};
const ComponentType<RoomFor> room{"RoomFor"};

// Scaled as large as its parent allows.
class FillsItsRoom : public Component {
protected:
    void arrange() override {
        const Vec2 room = node().parent()->rect().size(), wanted = node().rect().size();
        if (wanted.x > 0 && wanted.y > 0) node().setScale(std::min(room.x / wanted.x, room.y / wanted.y));
    }
};
const ComponentType<FillsItsRoom> filling{"FillsItsRoom"};

} // namespace
} // namespace abacoro
