/*
 * Works a form's drop-down by keys, then takes its open list away in two ways: by destroying the
 * list and by switching off the form. The number of child nodes shows each time that nothing of
 * the list remains.
 */
#include "stage/forms/DropDown.h"

#include "OnStage.h"
#include "stage/scene/Template.h"

using namespace stage;

using DropDownTest = OnStage;

TEST_F(DropDownTest, TheKeyboardChoosesAndAnOpenListGoesWithItsScreen) {
    Node& form = *spawn("Templates/Stage/Form", root);
    DropDown& children = form.need<DropDown>("Children");
    Input& input = world().input;
    const auto press = [&](std::string_view key) {
        input.keyDown(key);
        input.keyUp(key);
        pass(0.3f);
    };
    input.setFocus(&children.node());
    pass(0.1f);
    // The first Enter opens the list, Down goes from entry 0 to entry 1, and the second Enter
    // takes it.
    for (const char* key : {"Enter", "Down", "Enter"}) press(key);
    EXPECT_EQ(children.value(), 1);
    EXPECT_EQ(input.focus(), &children.node());

    press("Enter");
    children.list()->destroy();
    pass(0.1f);
    EXPECT_EQ(children.node().childCount(), 2) << "nothing is left that covers the screen";

    input.setFocus(&children.node());
    press("Enter");
    ASSERT_TRUE(children.list());
    form.setActive(false);
    pass(0.3f);
    EXPECT_EQ(children.node().childCount(), 2) << "only the label and the pattern of the list";
    form.setActive(true);
    children.open(); // and is destroyed so
}
