#include <gtest/gtest.h>

#include "content/locale/Plurals.h"

using abacoro::withPlurals;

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
        for (const int number : numbers) chosen += withPlurals("{###:a|b|c|d}", "###", number, language);
        EXPECT_EQ(chosen, forms) << language;
    }
}

TEST(Plurals, OnlyTheGroupsOfThisNumberAreTouched) {
    EXPECT_EQ(withPlurals("{###:je|jsou|je} ### {###:pes|psi} {@@@:a|b} {###:open", "###", 5, "CS"),
              "je ### psi {@@@:a|b} {###:open");
    EXPECT_EQ(withPlurals("### {###:||de }oase", "###", 3, "RO"), "### oase");
}
