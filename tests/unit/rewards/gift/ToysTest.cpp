/*
 * Checks a random choice by drawing it many times and comparing the set of what came with what may
 * come, and checks that each toy number has a picture unlike the others.
 */
#include <numeric>
#include <set>

#include <gtest/gtest.h>

#include "rewards/gift/Toys.h"
#include "stage/device/Resources.h"

using namespace abacoro::rewards;

namespace {

TEST(Toys, AreNewUntilTheChildHasMoreThanTwenty) {
    // Toys count from 1. Owning 1 to 20 leaves 21 as the lowest that may come; with 21 owned, 1
    // comes again.
    const struct { int owns, firstThatComes; } rows[] = {{0, 1}, {1, 2}, {20, 21}, {21, 1}, {ToyCount, 1}};
    for (const auto [owns, firstThatComes] : rows) {
        SCOPED_TRACE(owns);
        std::vector<int> owned(static_cast<std::size_t>(owns));
        std::iota(owned.begin(), owned.end(), 1);
        std::set<int> came;
        // The size check below needs each allowed toy to come at least once, so the draws must far
        // outnumber the toys.
        for (int i = 0; i < 2000; ++i) came.insert(chooseToy(owned));
        EXPECT_EQ(*came.begin(), firstThatComes);
        EXPECT_EQ(*came.rbegin(), ToyCount);
        EXPECT_EQ(int(came.size()), ToyCount - firstThatComes + 1);
    }
}

TEST(Toys, EachHasAPictureOfItsOwn) {
    ASSERT_TRUE(stage::Resources::open());
    std::set<std::string> pictures;
    for (int toy = 1; toy <= ToyCount; ++toy)
        if (const auto picture = stage::Resources::read("Texture/Toys/" + std::to_string(toy) + ".png"))
            pictures.insert(*picture);
    // The set holds file contents, so a missing picture and a repeated one both lower the count.
    EXPECT_EQ(int(pictures.size()), ToyCount);
}

TEST(Toys, ABoxJumpsOnlyAtTheFirstTwoTries) {
    for (int teases = 0; teases < 4; ++teases) {
        std::set<Tease> came;
        for (int i = 0; i < 100; ++i) came.insert(chooseTease(teases));
        EXPECT_TRUE(came.contains(Tease::None) && came.contains(Tease::Shake));
        EXPECT_EQ(came.contains(Tease::Jump), teases < 2);
    }
}

} // namespace
