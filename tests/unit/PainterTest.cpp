#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "stage/SdlPainter.h"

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
    const std::string file =
        (std::filesystem::temp_directory_path() / ("painter-test-" + std::to_string(getpid()) + ".png")).string();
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
    std::filesystem::remove(file);
}

} // namespace
