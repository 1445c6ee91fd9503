// The stamps there are, and which of them a child is offered.
#pragma once

#include "rewards/Collection.h"

namespace abacoro::rewards {

inline constexpr Collection Stamps{.section = "Stamps",
                                   .row = "Stamp",
                                   .numberAttribute = "ImageName",
                                   .placeAttribute = "name",
                                   .placePrefix = "block",
                                   .pictures = 38,
                                   .places = 12,
                                   .shown = 9};

std::string stampPicture(int number);    // its print
std::string stampTopPicture(int number); // its knob
// Three different stamps on free places. Those that the child has already come again.
std::vector<Placed> stampsOnOffer(const std::vector<Placed>& printed);

} // namespace abacoro::rewards
