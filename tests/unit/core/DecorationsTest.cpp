// What adorns a screen comes with its season, flies, and goes.
#include "core/spare/Decorations.h"

#include <gtest/gtest.h>

#include "Aids.h"
#include "core/display/ObjectThemeData.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"

using namespace abacoro;

namespace {

TEST(DecorationsTest, AThingOfTheSeasonFliesItsArcAndGoes) {
    Node& sky = world().canvas().addChild("Sky");
    const auto make = [&](const char* themes) -> Node& {
        pugi::xml_document document;
        pugi::xml_node element = document.append_child("ObjectThemeData");
        element.append_attribute("themes") = themes;
        element.append_attribute("delay") = 1;
        Node& thing = sky.addChild(themes);
        thing.setActive(false);
        thing.add<ObjectThemeData>().read({element, "test"});
        thing.add<DeleteObject>().read({element, "test"});
        thing.setActive(true);
        return thing;
    };
    EXPECT_FALSE(make("Regular").isShown());
    const Ref<Node> egg = make("SpringTheme Easter");
    ASSERT_TRUE(egg->isShown());

    egg->add<SlerpTest5>().startAnimation({-300, 0}, {300, 0});
    pass(0.4f);
    EXPECT_NEAR(egg->position().x, 1.3f * WorldUnit, 15);
    EXPECT_NEAR(egg->position().y, 4 * WorldUnit, 2);
    EXPECT_NEAR(egg->turn(), -90, 6);
    pass(0.5f);
    EXPECT_NEAR(length(egg->position() - Vec2{300, 0}), 0, 0.01f);
    pass(0.17f);
    EXPECT_FALSE(egg);
    sky.destroy();
}

} // namespace
