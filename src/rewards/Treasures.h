// The three kinds of things that a child collects.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "rewards/gift/Toys.h"
#include "rewards/stamps/Stamps.h"
#include "rewards/stickers/Stickers.h"

namespace abacoro::rewards {

struct Treasure {
    const char* name; // of its category
    const char *section, *row, *numberAttribute;
    int pictures;
    std::string (*picture)(int number);

    // What the child who plays now has won, oldest first, and twice if it was won twice. A row that names no picture
    // is logged and left out.
    std::vector<int> owned() const;
};

inline constexpr Treasure Toys{"Toy", "Gifts", "Toy", "name", ToyCount, toyPicture};
inline constexpr std::array<Treasure, 3> Treasures{{
    Toys,
    {"Sticker", Stickers.section, Stickers.row, Stickers.numberAttribute, Stickers.pictures, stickerPicture},
    {"Stamp", Stamps.section, Stamps.row, Stamps.numberAttribute, Stamps.pictures, stampPicture},
}};

} // namespace abacoro::rewards
