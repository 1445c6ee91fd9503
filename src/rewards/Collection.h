// What a child has collected and put somewhere: stickers on the board, prints in the stamp book.
#pragma once

#include <string>
#include <vector>

#include <pugixml.hpp>

namespace abacoro::rewards {

struct Placed {
    int number = 0; // of its picture
    int place = 0;  // counted from 0
    friend bool operator==(const Placed&, const Placed&) = default;
};

// Stuck and stamped by hand, nothing is quite straight. A picture leans the same way on every visit.
inline float leanOf(int number) { return float(number * 5 % 13 - 6); }

// One kind of thing to collect, and how its rows are written in the child's document.
struct Collection {
    const char *section, *row, *numberAttribute, *placeAttribute;
    const char* placePrefix; // a place is stored as this and its number, counted from 1
    int pictures, places;
    int shown; // so many of the newest lie on their places; the older ones are only in the album

    // What lies on the places, newest first. Of two on one place only the newer shows. Rows that make no sense are
    // left out, and logged.
    std::vector<Placed> onShow(const std::vector<pugi::xml_node>& oldestFirst) const;
    std::vector<Placed> onShow() const; // for the child who plays now

    std::string placeName(int place) const { return placePrefix + std::to_string(place + 1); }
};

} // namespace abacoro::rewards
