#include "rewards/stamps/Stamps.h"

#include <algorithm>

#include "base/ExtentionMenthods.h"
#include "base/Lists.h"

namespace abacoro::rewards {
namespace {
constexpr int Offers = 3;
static_assert(Stamps.shown + Offers <= Stamps.places, "the offers always find room");
} // namespace

std::string stampPicture(int number) { return "Texture/StampPicture/" + std::to_string(number); }
std::string stampTopPicture(int number) { return "Texture/StampTopPicture/" + std::to_string(number); }

std::vector<Placed> stampsOnOffer(const std::vector<Placed>& printed) {
    std::vector<int> free, numbers = numbersBetween(1, Stamps.pictures);
    for (int place = 0; place < Stamps.places; ++place)
        if (std::ranges::count(printed, place, &Placed::place) == 0) free.push_back(place);
    ExtentionMenthods::Shuffle(free);
    ExtentionMenthods::Shuffle(numbers);
    std::vector<Placed> offer;
    for (std::size_t i = 0; i < Offers; ++i) offer.push_back({numbers[i], free[i]});
    return offer;
}

} // namespace abacoro::rewards
