#include <gtest/gtest.h>

#include "content/locale/Locale.h"
#include "content/locale/Plurals.h"
#include "stage/device/Resources.h"

using abacoro::withPlurals;

namespace {
const std::string& ruleOf(const char* language) {
    EXPECT_TRUE(stage::Resources::open());
    return abacoro::Locale::of(language).plurals;
}
} // namespace

TEST(Plurals, EachLanguageHasItsOwnRule) {
    const int numbers[]{1, 2, 4, 5, 9, 10, 11, 12, 19, 20, 21, 22, 51};
    const struct {
        const char *language, *forms;
    } table[]{
        {"EN", "abbbbbbbbbbbb"}, {"RU", "abbcccccccaba"}, {"PL", "abbccccccccbc"}, {"CS", "abbcccccccccc"},
        {"LT", "abbbbcccccaba"}, {"RO", "abbbbbbbbcccc"}, {"AR", "abccccddddddd"},
    };
    for (const auto& [language, forms] : table) {
        std::string chosen;
        for (const int number : numbers) chosen += withPlurals("{###:a|b|c|d}", "###", number, ruleOf(language));
        EXPECT_EQ(chosen, forms) << language;
    }
}

TEST(Plurals, OnlyTheGroupsOfThisNumberAreTouched) {
    EXPECT_EQ(withPlurals("{###:je|jsou|je} ### {###:pes|psi} {@@@:a|b} {###:open", "###", 5, ruleOf("CS")),
              "je ### psi {@@@:a|b} {###:open");
    EXPECT_EQ(withPlurals("### {###:||de }oase", "###", 3, ruleOf("RO")), "### oase");
}
