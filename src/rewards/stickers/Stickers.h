// The stickers there are, and which of them a child is offered.
#pragma once

#include "rewards/Collection.h"

namespace abacoro::rewards {

inline constexpr Collection Stickers{.section = "Stickers",
                                     .row = "sticker",
                                     .numberAttribute = "name",
                                     .placeAttribute = "parent",
                                     .placePrefix = "Block",
                                     .pictures = 91,
                                     .places = 18,
                                     .shown = 13};

std::string stickerPicture(int number);
// The round ones on foil.
bool IsSpecialSticker(int number);
// Those of them that children are offered first.
bool isFinest(int number);
// All that are not on the board, shuffled, with up to four of the finest in front.
std::vector<int> stickersOnOffer(const std::vector<Placed>& onBoard);

} // namespace abacoro::rewards
