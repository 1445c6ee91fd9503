// The brush of the painting board, and the file that keeps a painting.
#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>

#include "Aids.h"
#include "garden/painting/Brush.h"
#include "garden/painting/SavedPainting.h"
#include "garden/painting/TexturePainter.h"
#include "stage/device/Storage.h"
#include "unit/Logged.h"

using namespace abacoro;
using namespace abacoro::garden;

namespace {

constexpr Bitmap::Pixel White, Black{0, 0, 0};

bool same(const Bitmap& a, const Bitmap& b) { return std::ranges::equal(a.bytes(), b.bytes()); }

TEST(Painting, ALineHasNoGapsASoftRimAndEndsAtTheEdge) {
    Bitmap paper(100, 100);
    Brush(10).DrawLine(paper, {100, 50}, {40, 50}, PaintColor::Black);
    for (int x = 40; x < 100; ++x) {
        EXPECT_EQ(paper.at(x, 58), Black) << x;
        EXPECT_EQ(paper.at(x, 60), White) << x;
    }
    EXPECT_EQ(paper.at(31, 50), (Bitmap::Pixel{127, 127, 127}));
    for (int y = 0; y < 100; ++y) EXPECT_EQ(paper.at(0, y), White) << "paint ran round the edge at " << y;
}

struct SavedPainting : testing::Test {
    const OwnFolder folder;
    const Bitmap white{PaintingSide, PaintingSide};
    Bitmap painting = white;

    void SetUp() override {
        Storage::open(folder);
        Brush(5).DrawLine(painting, {10, 20}, {400, 90}, PaintColor::Purple);
    }
    void TearDown() override { Storage::close(); }
};

TEST_F(SavedPainting, IsThereAfterARestart) {
    EXPECT_TRUE(same(LoadTexture(), white));
    EXPECT_TRUE(SaveTexture(painting));
    Storage::open(folder);
    EXPECT_TRUE(same(LoadTexture(), painting));
}

// The app may end without a word.
TEST_F(SavedPainting, IsWrittenSoonAfterALine) {
    Node& board = world().canvas().addChild("Board");
    board.setSize({366, 366});
    board.add<PixelPicture>();
    board.add<TexturePainter>();
    pass(0.1f);
    world().input.press(0, {});
    pass(0.9f);
    EXPECT_FALSE(Storage::hasDocument(savedTextureFilename));
    pass(0.2f);
    const Bitmap first = LoadTexture();
    EXPECT_FALSE(same(first, white));
    world().input.release(0);

    // Who dabs without a rest does not lose it all, either.
    for (int dab = 0; dab < 12; ++dab) {
        world().input.press(0, {float(10 * dab), 50});
        pass(0.2f);
        world().input.release(0);
        pass(0.3f);
    }
    EXPECT_FALSE(same(LoadTexture(), first));
    board.destroy();
}

TEST_F(SavedPainting, ADamagedOneGivesWhiteAndOneComplaint) {
    for (const std::string& file : {std::string(), painting.png()->substr(0, 200), *Bitmap(64, 64).png()}) {
        Storage::writeDocument(savedTextureFilename, file);
        EXPECT_TRUE(same(LoadTexture(), white));
        EXPECT_TRUE(same(LoadTexture(), white));
        EXPECT_TRUE(logged({"Failed to load texture: paintedTexture.png"}));
    }
}

} // namespace
