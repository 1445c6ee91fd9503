// Writes the film that the tests of the player use. It lasts three seconds, in which its lower right corner is red in
// silence, green with a tone, and blue in silence. So little changes that most pictures lie far from a key frame.
#include <cmath>
#include <iostream>
#include <numbers>

#include "Director.h"
#include "Mp4Writer.h"

int main(int count, char** words) try {
    using namespace abacoro::studio;
    using stage::Bitmap;
    if (count != 2) throw std::runtime_error("usage: colours FILE");
    constexpr Bitmap::Pixel Colours[]{{255, 0, 0}, {0, 255, 0}, {0, 0, 255}};
    constexpr int Corner = 64, Pitch = 440;

    std::vector<Sample> sound(std::size(Colours) * SampleRate);
    for (std::size_t i = SampleRate; i < 2 * SampleRate; ++i)
        sound[i].left = sound[i].right = float(std::sin(2 * std::numbers::pi * Pitch * double(i) / SampleRate) / 2);

    Mp4Writer film(words[1], std::move(sound));
    Bitmap picture(Width, Height);
    for (const Bitmap::Pixel colour : Colours) {
        for (int y = Height - Corner; y < Height; ++y)
            for (int x = Width - Corner; x < Width; ++x) picture.at(x, y) = colour;
        for (int frame = 0; frame < FramesPerSecond; ++frame) film.add(picture);
    }
    film.finish();
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
