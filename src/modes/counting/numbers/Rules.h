// What counting and comparing numbers ask, and how a comparison is put into words.
#pragma once

#include <string>
#include <string_view>

namespace abacoro::counting {

// How many things a group has at most, for a child who has solved so many.
int mostThings(std::string_view range, int solved);

// From 1 to `most`, and never as many as before.
int drawCount(int most, int before);

// Two numbers in the order of reading.
struct NumberPair {
    int first = 0, second = 0;

    // Until a child has been right once, the first one is the larger.
    static NumberPair draw(int most, bool hasPlayedBefore);

    // ">", "<" or "=", as it is spoken.
    std::string sign() const;
};

// How a sign looks. Where the first number stands on the right it is mirrored: its open side faces the larger number.
std::string shapeOf(const std::string& sign, bool isRightToLeft);

} // namespace abacoro::counting
