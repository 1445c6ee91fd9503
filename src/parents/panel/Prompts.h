// When the panel asks for something by itself: a rating, or a look at the shop. All of it goes by the device's keys.
#pragma once

#include <string>

namespace abacoro::parents {

inline const std::string StarScreen = "StarForGame";

enum class Rating { None, InStore, Stars };
// For the opening of the panel that has just been counted.
Rating ratingDue();
// A prompt for stars that is left from an earlier version.
bool areStarsPending();
void endPendingStars();

// The screen of the banner that is due; empty if none is. There are two in all, ten launches apart.
std::string shopBannerDue();
void countShopBanner();

} // namespace abacoro::parents
