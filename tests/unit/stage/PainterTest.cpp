#include <gtest/gtest.h>

#include "Aids.h"
#include "stage/paint/SdlPainter.h"

using namespace stage;

namespace {

constexpr int Size = 64;
using Rgba = std::array<std::uint8_t, 4>;

TextureRef made(Painter& painter, int size, const std::function<Rgba(int x, int y)>& pixel) {
    std::vector<std::uint8_t> bytes;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            for (const std::uint8_t channel : pixel(x, y)) bytes.push_back(channel);
    return painter.pixels(size, size, bytes);
}

void fill(Painter& painter, Color color, const Rect& area = {-32, -32, 64, 64}) {
    painter.quad(nullptr, {}, area, {}, color);
}

// One canvas unit is one pixel, so that the middle of the picture is 32, 32 and y points down.
TEST(Painter, ColoursComeOutAsMeant) {
    struct Case {
        const char* rule;
        std::function<void(Painter&)> paint;
        int x, y;
        Rgba color;
    };
    const Case cases[] = {
        {"half transparent white over black is grey",
         [](Painter& p) {
             const auto white = made(p, 8, [](int, int) { return Rgba{255, 255, 255, 128}; });
             p.quad(white, {0, 0, 8, 8}, {-32, -32, 64, 64}, {});
         },
         32,
         32,
         {128, 128, 128}},
        {"the invisible colour beside an edge does not darken it",
         [](Painter& p) {
             fill(p, {1, 1, 1, 1});
             const auto half = made(p, 8, [](int x, int) {
                 return x < 4 ? Rgba{255, 255, 255, 255} : Rgba{0, 0, 0, 0};
             });
             p.quad(half, {0, 0, 8, 8}, {-32, -32, 64, 64}, {});
         },
         32,
         32,
         {255, 255, 255}},
        {"a glow is added to what is there",
         [](Painter& p) {
             fill(p, {0, 0.4f, 0, 1});
             p.glow(true);
             fill(p, {0.4f, 0.2f, 0, 1});
             p.glow(false);
         },
         32,
         32,
         {102, 153, 0}},
        {"fine lines shown small become their average",
         [](Painter& p) {
             const auto lines = made(p, 64, [](int x, int) {
                 return x % 2 ? Rgba{255, 255, 255, 255} : Rgba{0, 0, 0, 255};
             });
             p.quad(lines, {0, 0, 64, 64}, {-8, -8, 16, 16}, {});
         },
         33,
         31,
         {128, 128, 128}},
        {"nothing is painted outside a clipped area",
         [](Painter& p) {
             p.clip({-32, -32, 32, 64});
             fill(p, {1, 0, 0, 1});
             p.unclip();
         },
         40,
         32,
         {0, 0, 0}},
        {"an inner clipping ends with its own unclip",
         [](Painter& p) {
             p.clip({-32, -32, 48, 64});
             p.clip({-32, -32, 8, 8});
             p.unclip();
             fill(p, {1, 0, 0, 1});
             p.unclip();
         },
         40,
         32,
         {255, 0, 0}},
    };
    const OwnFolder folder;
    const std::string file = folder / "painted.png";
    SdlPainter painter;
    for (const Case& c : cases) {
        painter.begin(Size, Size, 1);
        c.paint(painter);
        ASSERT_TRUE(painter.save(file));
        painter.end();
        const auto seen = readPicture(file);
        ASSERT_TRUE(seen);
        const std::uint8_t* pixel = &seen->levels.front().bytes[std::size_t(c.y * Size + c.x) * 4];
        for (int i = 0; i < 3; ++i) EXPECT_NEAR(pixel[2 - i], c.color[std::size_t(i)], 2) << c.rule;
    }
}

// What is solid in a large upright picture is drawn by itself. Triangles are always drawn whole.
TEST(Painter, LargePicturesShowNoJoints) {
    constexpr int Large = 320;
    const OwnFolder folder;
    const std::string file = folder / "painted.png";
    SdlPainter painter;
    const auto hill = made(painter, Large, [](int x, int y) {
        const int depth = y - 60 - x / 8; // a soft edge, and a round hole below it
        const bool inHole = (x - 40) * (x - 40) + (y - 250) * (y - 250) < 900;
        return Rgba{std::uint8_t(x / 2), 200, std::uint8_t(y / 2),
                    std::uint8_t(inHole ? 0 : std::clamp(depth * 8, 0, 255))};
    });
    const auto seen = [&](const std::function<void()>& paint) {
        painter.begin(Large, Large, 1, {1, 0, 0, 1});
        paint();
        EXPECT_TRUE(painter.save(file));
        painter.end();
        return readPicture(file);
    };
    for (const float size : {420.f, 320.f, 250.3f}) {
        const Rect all{0, 0, Large, Large}, target{-size / 2 + 0.4f, -size / 2, size, size};
        const auto pieces = seen([&] { painter.quad(hill, all, target, {}); });
        const auto whole = seen([&] { painter.triangles(hill, Quad(all, target, {}).corners, Quad::Order); });
        ASSERT_TRUE(pieces && whole);
        const auto &a = pieces->levels.front().bytes, &b = whole->levels.front().bytes;
        int worst = 0;
        for (std::size_t i = 0; i < a.size(); ++i) worst = std::max(worst, std::abs(a[i] - b[i]));
        EXPECT_LE(worst, 2) << "drawn " << size << " pixels wide";
    }
}

} // namespace
