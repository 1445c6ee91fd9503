// The build makes "colours.mp4" with tests/colours.cpp: red and silent, green with a tone, blue and silent.

#include <filesystem>
#include <fstream>
#include <numeric>

#include <gtest/gtest.h>

#include "Aids.h"
#include "stage/video/Film.h"
#include "stage/video/Mp4.h"
#include "stage/video/Soundtrack.h"
#include "unit/Logged.h"

namespace fs = std::filesystem;
using namespace stage;

namespace {

const std::string Colours = fs::read_symlink("/proc/self/exe").replace_filename("colours.mp4");

char colourOf(const Bitmap& picture) {
    const Bitmap::Pixel p = picture.at(picture.width() - 1, picture.height() - 1);
    return p.r > 220 ? 'r' : p.g > 220 ? 'g' : p.b > 220 ? 'b' : '?';
}

TEST(Film, ShowsThePictureOfEachMomentInAnyOrder) {
    const auto film = Film::open(Colours);
    ASSERT_TRUE(film);
    EXPECT_NEAR(film->length(), 3, 0.05);
    const std::pair<double, char> moments[]{{0, 'r'},   {0.99, 'r'}, {1.01, 'g'}, {1.99, 'g'}, {2.01, 'b'}, {3, 'b'},
                                            {0.5, 'r'}, {2.5, 'b'},  {1.5, 'g'},  {1.7, 'g'},  {0, 'r'}};
    for (const auto& [second, colour] : moments) {
        EXPECT_TRUE(film->turnTo(second)) << second;
        EXPECT_EQ(colourOf(film->picture()), colour) << second;
    }
    EXPECT_FALSE(film->turnTo(0.02));
}

TEST(Film, ItsToneSoundsWithItsPicture) {
    constexpr int Rate = 44100;
    const auto film = Film::open(Colours);
    ASSERT_TRUE(film);
    const std::vector<std::int16_t> sound = film->sound(Rate, 2);
    const auto isLoud = [](std::int16_t sample) { return std::abs(sample) > 6000; };
    EXPECT_NEAR((std::ranges::find_if(sound, isLoud) - sound.begin()) / 2., Rate, Rate * 0.02);
    EXPECT_NEAR((sound.rend() - std::find_if(sound.rbegin(), sound.rend(), isLoud)) / 2., 2 * Rate, Rate * 0.02);
}

TEST(Film, WhatIsCutOffOrSomethingElseIsRefused) {
    std::ifstream in(Colours, std::ios::binary);
    const std::string whole(std::istreambuf_iterator<char>(in), {});
    std::string otherCodec = whole;
    otherCodec.replace(otherCodec.find("avc1", otherCodec.find("stsd")), 4, "mp4v");
    const struct {
        std::string bytes;
        bool looksWhole;
    } table[]{{"", false},
              {whole.substr(0, 500), false},
              {whole.substr(0, whole.size() * 2 / 3), false},
              {"<html>Please sign in to use this network</html>", false},
              {"ffconcat version 1.0\nfile '" + Colours + "'\n", false},
              {otherCodec, true}};
    const OwnFolder folder;
    const std::string file = folder / "film.mp4";
    EXPECT_TRUE(isWholeMp4(Colours));
    for (const auto& row : table) {
        SCOPED_TRACE(&row - table);
        std::ofstream(file, std::ios::binary) << row.bytes;
        EXPECT_EQ(isWholeMp4(file), row.looksWhole);
        EXPECT_FALSE(Film::open(file));
        EXPECT_TRUE(logged({file}));
    }
}

TEST(Soundtrack, StaysWithTheClock) {
    std::vector<std::int16_t> milliseconds(10000); // each sample tells its own time
    std::iota(milliseconds.begin(), milliseconds.end(), 0);
    Soundtrack track(milliseconds, {.rate = 1000, .channels = 1});
    double clock = 0;
    // The device takes 20 ms at a time. This is what it plays last, and 0 for silence.
    const auto hear = [&](int buffers, double clockStep) {
        std::vector<std::int16_t> heard;
        while (buffers-- > 0) {
            if (clockStep > 0) track.follow(clock += clockStep, 1);
            track.mixInto(heard = std::vector<std::int16_t>(20));
        }
        return heard.back() / 1000.;
    };
    const auto expectWithClock = [&](double heard) { EXPECT_NEAR(heard, clock, 0.15); };
    expectWithClock(hear(50, 0.02));
    for (int i = 0; i < 10; ++i)
        if (const double heard = hear(20, 0.01); heard > 0) expectWithClock(heard); // the machine is too slow
    EXPECT_EQ(hear(10, 0), 0);                                                      // the window is minimised
    hear(100, 0);
    expectWithClock(hear(2, 0.02));
    clock = 0.5; // from the beginning
    expectWithClock(hear(3, 0.02));
    track.hush();
    EXPECT_EQ(hear(1, 0), 0);
}

} // namespace
