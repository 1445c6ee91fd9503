// What code has changed of a node or a component, its copy has, too.
#include <functional>

#include "OnStage.h"
#include "stage/figure/Figure.h"
#include "stage/forms/DropDown.h"
#include "stage/forms/TextField.h"
#include "stage/scene/Template.h"
#include "stage/video/VideoPlayer.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Particles.h"
#include "stage/widgets/Picture.h"
#include "stage/widgets/PixelPicture.h"
#include "stage/widgets/ScrollBar.h"
#include "stage/widgets/SoundSource.h"

using namespace stage;

namespace {

// Each check builds a new original below root, so one row's change cannot reach the next. The copy
// is put below root as well, outside the original.
struct Copies : OnStage {
    // On a node with all children that any component asks for.
    template <class T> T& made() {
        Node& node = root.addChild("original");
        for (const char* child : {"Text", "Label", "Template", "Content", "Handle"}) node.addChild(child).add<Text>();
        // Gives the content of a ScrollView an extent for its position to refer to.
        node.need("Content").setSize({100, 300});
        if constexpr (std::is_same_v<T, Node>)
            return node;
        else
            return node.add<T>();
    }
    // A component is copied by way of its whole node; its counterpart is then looked up by type on
    // the new node.
    template <class T> const T& copyOf(const T& original) {
        if constexpr (std::is_same_v<T, Node>)
            return original.copy(root);
        else
            return original.node().copy(root).template need<T>();
    }

    // After the call of `set`, `get` gives the same for the original and its copy.
    template <class T> void keeps(auto get, auto set, auto... value) {
        T& original = made<T>();
        // Plain auto makes a copy even where get is a pointer to a field and invoke yields a
        // reference. Otherwise before would change along with the original and always equal after.
        const auto before = std::invoke(get, original);
        std::invoke(set, original, value...);
        // Read back from the original, because the arguments of set need not be what get returns:
        // setAnchors takes two corners, anchorMin gives one.
        const auto after = std::invoke(get, original);
        ++row_;
        // A row that sets what was there already would prove nothing about the copy, so it fails
        // here.
        EXPECT_FALSE(after == before) << typeid(T).name() << ", row " << row_ << " changes nothing";
        EXPECT_TRUE(std::invoke(get, copyOf(original)) == after) << typeid(T).name() << ", row " << row_;
    }
    // Base is deduced from the field and may be a base class of T, which is why T is named at the
    // call. type_identity_t keeps value out of the deduction, so that {1, 2} or a string literal
    // converts to the type of the field.
    template <class T, class Base, class Value> void keepsField(Value Base::*field, std::type_identity_t<Value> value) {
        keeps<T>(field, [&](T& original) { original.*field = value; });
    }

private:
    // Counts through all types within one test, as each test gets a fresh fixture: row 3 of the
    // test for nodes is anchorMax.
    int row_ = 0;
};

TEST_F(Copies, HaveEverythingThatCodeMayChangeOfANode) {
    keeps<Node>(&Node::anchored, &Node::setAnchored, Vec2{7, 8});
    // One call sets both corners, so this row and the next make the same call and each look at one
    // of them.
    keeps<Node>(&Node::anchorMin, &Node::setAnchors, Vec2{0, 0}, Vec2{1, 1});
    keeps<Node>(&Node::anchorMax, &Node::setAnchors, Vec2{0, 0}, Vec2{1, 1});
    keeps<Node>(&Node::pivot, &Node::setPivot, Vec2{0, 1});
    keeps<Node>(&Node::size, &Node::setSize, Vec2{7, 8});
    keeps<Node>(&Node::scale, [](Node& node) { node.setScale({-1, 2}); });
    keeps<Node>(&Node::turn, &Node::setTurn, 30.f);
    keeps<Node>(&Node::opacity, &Node::setOpacity, 0.5f);
    keeps<Node>(&Node::isSwitchedOn, &Node::setActive, false);
    keepsField<Node>(&Node::catchesTouches, false);
    keepsField<Node>(&Node::interactive, false);
    keepsField<Node>(&Node::clips, true);
    keepsField<Node>(&Node::touchMargin, 5);
    keepsField<Node>(&Node::ownOrder, true);
    keepsField<Node>(&Node::layer, Layer::UI);
    keepsField<Node>(&Node::order, 3);
    keepsField<Node>(&Node::origin, "a template");
}

TEST_F(Copies, HaveEverythingThatCodeMayChangeOfAComponent) {
    // The ScrollView on root gets a Content here, since made() adds those children only below
    // "original".
    root.addChild("Content");
    root.add<ScrollView>(); // for the bar
    const std::vector<std::string> options{"one", "two"};
    const SoundClip clip;

    keeps<TouchArea>(&TouchArea::isOn, &TouchArea::setOn, false);
    keepsField<TouchArea>(&TouchArea::catchesTouches, false);
    // Root lies outside the original, so the copy must refer to the same root and not to a node of
    // its own.
    keepsField<Focusable>(&Focusable::up, root);
    keepsField<Focusable>(&Focusable::searches, false);
    keepsField<Button>(&Button::left, root);
    keepsField<Button>(&Button::interactable, false);
    keepsField<Toggle>(&Toggle::interactable, false);
    keeps<Toggle>(&Toggle::on, &Toggle::set, true);
    keepsField<Slider>(&Slider::right, root);
    keepsField<Slider>(&Slider::interactable, false);
    keeps<Slider>(&Slider::value, &Slider::set, 0.7f);
    keeps<DropDown>(&DropDown::options, &DropDown::setOptions, options);
    // The options come first, because 1 means the second of them and a new list has none to choose
    // from.
    keeps<DropDown>(&DropDown::value, [&](DropDown& list) { list.setOptions(options), list.set(1); });
    keepsField<TextField>(&TextField::down, root);
    keeps<TextField>(&TextField::text, &TextField::setText, "Mia");

    keepsField<Arrangement>(&Arrangement::columns, 2);
    keepsField<Arrangement>(&Arrangement::gap, {1, 2});
    keepsField<Arrangement>(&Arrangement::cell, {1, 2});
    keepsField<Arrangement>(&Arrangement::align, 1);
    keepsField<Arrangement>(&Arrangement::reversed, true);
    // A pointer to a member cannot reach into the member inset, so both sides are lambdas.
    keeps<Arrangement>([](const Arrangement& row) { return row.inset.top; },
                       [](Arrangement& row) { row.inset.top = 1; });
    keepsField<Arrangement>(&Arrangement::fitsWidth, true);
    keepsField<Arrangement>(&Arrangement::fitsHeight, true);
    keepsField<ScrollView>(&ScrollView::horizontal, true);
    keepsField<ScrollView>(&ScrollView::vertical, false);
    keeps<ScrollView>(&ScrollView::position, &ScrollView::setPosition, Vec2{0, 0.5f});
    keepsField<ScrollBar>(&ScrollBar::interactable, false);

    keeps<Picture>(&Picture::image, &Picture::setImage, "Texture/Particles/star");
    keepsField<Picture>(&Picture::tint, {1, 0, 0});
    keepsField<Picture>(&Picture::fit, Picture::Fit::Cover);
    keepsField<Picture>(&Picture::slice, 5);
    keepsField<Picture>(&Picture::fill, 0.5f);
    keepsField<Picture>(&Picture::offset, {1, 2});
    keeps<Picture>(&Picture::isGrey, &Picture::setGrey, true);
    // The width stands for the whole bitmap: the change puts one of 8 by 8 in its place.
    keeps<PixelPicture>([](const PixelPicture& painting) { return painting.bitmap().width(); },
                        [](PixelPicture& painting) { painting.change() = Bitmap(8, 8); });
    keepsField<Particles>(&Particles::tint, {1, 0, 0});
    keepsField<Particles>(&Particles::enlarged, 2);
    keeps<Figure>(&Figure::figure, &Figure::setFigure, "Tovik");
    keepsField<VideoPlayer>(&VideoPlayer::volume, 0.5f);

    keepsField<Text>(&Text::style, {.size = 30, .bold = true});
    // One call sets two strings, the text and its plain form. They differ here, so that a copy
    // which mixed them up would fail one of the two rows.
    keeps<Text>(&Text::text, [](Text& text) { text.setText("٣", "3"); });
    keeps<Text>(&Text::plain, [](Text& text) { text.setText("٣", "3"); });
    keeps<SoundSource>([](const SoundSource& source) { return source.output.clip; }, &SoundSource::setClip, &clip);
    keeps<SoundSource>([](const SoundSource& source) { return source.output.volume(); },
                       [](SoundSource& source) { source.output.setVolume(0.5f); });
    keeps<SoundSource>([](const SoundSource& source) { return source.output.loop; },
                       [](SoundSource& source) { source.output.loop = true; });

    // A Machine is spawned from its template instead of being built by made(), so it is checked
    // without keeps().
    Machine& machine = spawn("Templates/Stage/Blusher", root)->need<Machine>();
    machine.frozen = true;
    EXPECT_TRUE(copyOf(machine).frozen);
}

// References within the copied tree must move to the matching nodes of the copy, while those that
// lead out of it stay. Otherwise a step up from the copied button would end in the original.
TEST_F(Copies, LeadIntoThemselvesWhereTheOriginalLedIntoItself) {
    struct Holder : Component {
        Child<Button> button{this, "inner/button"};
    };
    Node& original = root.addChild("original");
    Button& button = original.addChild("inner").addChild("button").add<Button>();
    Holder& holder = original.add<Holder>();
    // Makes sure that the path has been followed before the renaming below makes it useless.
    ASSERT_EQ(holder.button.get(), &button);
    // From now on "inner/button" leads nowhere. The copied holder can only have its button by
    // matching it to the original's, not by looking for the path again.
    button.node().setName("renamed");
    button.up = original;
    button.down = root;
    Node& copy = original.copy(root);
    EXPECT_EQ(copy.name(), "original(Copy)");
    Button& other = *copy.need<Holder>().button;
    // The renamed button of the copy itself, not the one in the original, which has the same name.
    EXPECT_EQ(&other.node(), copy.find("inner/renamed"));
    EXPECT_EQ(other.up, &copy);
    EXPECT_EQ(other.down, &root) << "which is outside";
}

TEST_F(Copies, HaveNoListenersYet) {
    Button& button = made<Button>();
    int heard = 0;
    button.clicked.subscribe(button, [&] { ++heard; });
    // The listener belongs to the original, so a press of the copy leaves the count at 0. The
    // press of the original below shows that the listener does work.
    button.node().copy(root).need<Button>().press();
    EXPECT_EQ(heard, 0);
    button.press();
    EXPECT_EQ(heard, 1);
}

} // namespace
