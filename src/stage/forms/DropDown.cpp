/*
 * Opening lays a huge touch area behind the drop-down's other children and fills a copy of the
 * template with one toggle per option; a click on a toggle goes through set() and then close().
 * blocker_ is the mark of being open, since list_ can vanish by itself, and each entry point tests
 * it first. close() takes the blocker away at once, while the list lives on briefly to roll up.
 */
#include "stage/forms/DropDown.h"

#include <algorithm>

#include "stage/forms/Writing.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/scene/World.h"
#include "stage/widgets/Layout.h"

namespace stage {
namespace {
const ComponentType<DropDown> type{"DropDown"};

constexpr float UnrollSeconds = 0.22f, RollSeconds = 0.1f, Everywhere = 10000;

// A line that has been turned must stay whole: broken, its first words would stand last.
void write(Text& text, const std::string& option) {
    const std::string seen = Writing::asSeen(option);
    seen == option ? text.setText(seen, option) : text.setLines(seen, option);
}
} // namespace

void DropDown::copied(const Component& original) {
    *this = static_cast<const DropDown&>(original);
    // The assignment brought over the original's references; with them, closing the copy would
    // destroy the list of the original.
    list_ = blocker_ = nullptr;
}
void DropDown::created() { clicked.subscribe(*this, &DropDown::open); }
void DropDown::deactivated() {
    Button::deactivated();
    close();
}

// What is done in and beside the open list arrives here too.
void DropDown::onEnter(const Pointer& pointer) {
    if (!blocker_) Button::onEnter(pointer);
}
void DropDown::onClick(const Pointer& pointer) { blocker_ ? close() : Button::onClick(pointer); }

// Someone else may remove the list, as a stack of screens does with what it was given.
void DropDown::frame() {
    // With the list gone the blocker would still catch touches, so close() has to run. While the
    // drop-down is closed it returns at once.
    if (!list_) close();
}

void DropDown::setOptions(std::vector<std::string> options) {
    // The items of an open list hold indices into the old options, so it goes first.
    close();
    options_ = std::move(options);
    value_ = 0;
    showChoice();
}

void DropDown::set(int value) {
    // The present value and those out of range are dropped without a notice.
    if (value == value_ || value < 0 || value >= std::ssize(options_)) return;
    value_ = value;
    showChoice();
    changed.raise(value);
}

void DropDown::showChoice() { write(*label_, options_.empty() ? "" : options_[std::size_t(value_)]); }

void DropDown::open() {
    if (blocker_ || options_.empty() || !isActive()) return;
    blocker_ = node().addChild("Blocker");
    blocker_->setSize({Everywhere, Everywhere});
    blocker_->add<TouchArea>();
    blocker_->toBack();
    list_ = template_->copy(node());
    list_->setName("Dropdown List");
    list_->setActive(true);

    ScrollView& view = list_->need<ScrollView>("Viewport");
    Arrangement& column = view.node().need<Arrangement>("Content");
    Node& pattern = column.node().child(0);
    for (int value = 0; value < std::ssize(options_); ++value) addItem(pattern, value);
    pattern.setActive(false);
    column.arrange();
    // Room left under the items: a view of 300 with 200 of items makes the list 100 lower. When it
    // is negative the items overflow, and the view scrolls instead.
    const float spare = view.node().rect().h - column.node().rect().h;
    list_->setSize(list_->size() - Vec2{0, std::max(0.f, spare)});
    // 1 for the first option and 0 for the last; of 11 options, number 5 gives 0.5. The max keeps
    // a single option from dividing by zero.
    if (spare < 0) view.setPosition({0, 1 - float(value_) / float(std::max<std::size_t>(1, options_.size() - 1))});

    list_->setScale({list_->scale().x, 0});
    scaleYTo(*list_, 1, UnrollSeconds).ease(Ease::OutBack);
    // Only a focus that was on the drop-down moves into the list, to the chosen item.
    if (Input& input = world().input; input.focus() == &node()) input.setFocus(&column.node().child(value_ + 1));
    opened.raise();
}

void DropDown::addItem(Node& pattern, int value) {
    Node& item = pattern.copy(*pattern.parent());
    item.setName("Item " + std::to_string(value));
    write(item.need<Text>("Item Label"), options_[std::size_t(value)]);
    Toggle& toggle = item.need<Toggle>("");
    toggle.set(value == value_);
    toggle.clicked.subscribe(*this, [this, value] {
        set(value);
        close();
    });
}

void DropDown::close() {
    if (!blocker_) return;
    blocker_->destroy();
    // Emptied before the list has rolled up, so list() is null already and open() can make a new
    // one meanwhile.
    if (Node* const list = std::exchange(list_, {}).get()) {
        // Must come before the list is destroyed, or the focus would go with it.
        if (Input& input = world().input; input.focus() && input.focus()->isInside(*list)) input.setFocus(&node());
        list->setName("Closing List");
        list->catchesTouches = list->interactive = false;
        // The unrolling may still be running, and would pull the same scale the other way.
        stopTweens(*list);
        scaleYTo(*list, 0, RollSeconds).thenDestroy();
    }
    closed.raise();
}

} // namespace stage
