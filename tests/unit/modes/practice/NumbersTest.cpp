#include <gtest/gtest.h>

#include "content/locale/LocaleManager.h"
#include "modes/practice/board/EquationRow.h"
#include "stage/device/Resources.h"
#include "stage/scene/World.h"

using namespace abacoro;

// Numbers of many digits stand in for those of the scripts that need three wide signs for two digits.
TEST(PracticeNumbers, AWideOneStaysOnOneLineAndGetsNarrowBeforeItGetsSmall) {
    ASSERT_TRUE(Resources::open());
    Node& root = world().canvas().addChild("PracticeNumbers");
    root.add<LocaleManager>();
    Node& slot = root.addChild("txt");
    slot.setSize({92, 130});
    Text& text = slot.add<Text>();
    for (const auto& [number, keepsSize] : {std::pair{8, true}, {888, true}, {88888, false}}) {
        SCOPED_TRACE(number);
        practice::writeNumber(text, number, 76);
        EXPECT_EQ(text.plain(), std::to_string(number));
        EXPECT_EQ(text.block().lines().size(), 1u);
        EXPECT_LE(text.block().needed().x * slot.scale().x, 92.5f);
        EXPECT_EQ(text.block().shownSize() > 75.9f, keepsSize);
    }
    root.destroy();
}
