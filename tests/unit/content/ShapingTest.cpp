// Right-to-left texts, from the order of reading to what stands on the screen.
#include <gtest/gtest.h>

#include "content/locale/ZarifonCore.h"
#include "stage/base/Utf8.h"
#include "stage/device/Resources.h"
#include "stage/scene/World.h"
#include "stage/text/Text.h"
#include "unit/Logged.h"

using namespace abacoro;

namespace {

TEST(Shaping, LettersTakeTheShapeThatTheirNeighboursAskFor) {
    const struct {
        const char* what;
        std::u32string read, seen;
        int digits = 0;
    } table[] = {
        {"beginning, middle, end", U"\u0628\u064A\u062A", U"\uFE96\uFEF4\uFE91"},
        {"lam and alef are one letter", U"\u0633\u0644\u0627\u0645", U"\uFEE1\uFEFC\uFEB3"},
        {"also alone", U"\u0644\u0627", U"\uFEFB"},
        {"after dal a word begins anew", U"\u0628\u062F\u0628", U"\uFE8F\uFEAA\uFE91"},
        {"hamza joins nothing", U"\u062C\u0627\u0621\u062A", U"\uFE95\uFE80\uFE8E\uFE9F"},
        {"the letters of Urdu and Persian", U"\u0645\u0698\u0647 \u0627\u0646\u0688\u0627",
         U"\uFE8D\uFB89\uFEE7\uFE8D \uFEE9\uFB8B\uFEE3"},
        {"a vowel mark parts no letters", U"\u0628\u064E\u064A\u062A", U"\uFE96\uFEF4\u064E\uFE91"},
        {"nor does the small alef of a name", U"\u062D\u0645\u0670\u0646", U"\uFEE6\u0670\uFEE4\uFEA3"},
        {"a Kurdish word is left to the font", U"\u0628 \u0695\u06CE\u0628", U"\u0628\u06CE\u0695 \uFE8F"},
        {"a stretching stroke joins both", U"\u0628\u0640\u062A", U"\uFE96\u0640\uFE91"},
        {"words swap, numbers stay", U"\u0628 12 \u062A", U"\uFE95 12 \uFE8F"},
        {"also beside a blank that ends no line", U"\u0628\u00A012 \u062A", U"\uFE95 12\u00A0\uFE8F"},
        {"digits of Arabic", U"12", U"١٢", 1},
        {"digits of Persian", U"12", U"۱۲", 2},
        {"digits of Urdu", U"124", U"١٢۴", 3},
        {"an unknown digit set", U"12", U"12", 9},
        {"foreign words swap, too", U"Hello World", U"World Hello"},
        {"one foreign word", U"Tovik", U"Tovik"},
        {"signs turn their faces", U"(\u0628) 3.5.", U".3.5 (\uFE8F)"},
        {"Hebrew letters only swap", U"\u05E9\u05DC\u05D5\u05DD 12!", U"!12 \u05DD\u05D5\u05DC\u05E9"},
        {"tags stay around their words", U"\u0628 <b>\u062A\u062B</b>", U"<b>\uFE9A\uFE97</b> \uFE8F"},
        {"a tag without an end is text", U"<b>\u0628", U"\uFE8F<b>"},
        {"a line break is a blank", U"\u0628\n\u062A", U"\uFE95 \uFE8F"},
    };
    for (const auto& row : table)
        EXPECT_EQ(ZarifonCore::CorrectString(stage::utf8(row.read), row.digits), stage::utf8(row.seen)) << row.what;
    EXPECT_TRUE(logged({"a tag without its end"}));
}

TEST(Shaping, LongTextsKeepTheOrderOfTheirLines) {
    ASSERT_TRUE(stage::Resources::open());
    stage::Node& node = stage::world().canvas().addChild("Text");
    stage::Text& text = node.add<stage::Text>();
    text.style.size = 40;
    node.setSize({270, 200});
    const std::string read = "هيا نتعلم الجمع والطرح معا";
    const std::string lines = ZarifonCore::CorrectWithLineWrapping(read, text, 0);
    text.setLines(lines, read);
    EXPECT_EQ(text.plain(), read);
    ASSERT_EQ(text.block().lines().size(), 2u);
    EXPECT_EQ(lines,
              ZarifonCore::CorrectString("هيا نتعلم الجمع", 0) + "\n" + ZarifonCore::CorrectString("والطرح معا", 0));
    for (const auto& line : text.block().lines()) EXPECT_LE(line.width, 270);
    node.destroy();
}

} // namespace
