#include "rewards/stickers/Stickers.h"

#include <algorithm>

#include "base/ExtentionMenthods.h"

namespace abacoro::rewards {
namespace {
constexpr int FinestInFront = 4;

struct Numbers {
    int first, last;
    constexpr bool hold(int number) const { return number >= first && number <= last; }
};
constexpr Numbers Special{51, 56}, Finest{77, 91};
} // namespace

std::string stickerPicture(int number) { return "Texture/Stickers/" + std::to_string(number); }

bool IsSpecialSticker(int number) { return Special.hold(number) || isFinest(number); }
bool isFinest(int number) { return Finest.hold(number); }

std::vector<int> stickersOnOffer(const std::vector<Placed>& onBoard) {
    std::vector<int> offer;
    for (int number = 1; number <= Stickers.pictures; ++number)
        if (std::ranges::count(onBoard, number, &Placed::number) == 0) offer.push_back(number);
    ExtentionMenthods::Shuffle(offer);
    for (auto front = offer.begin(); front != offer.begin() + FinestInFront; ++front) {
        const auto finest = std::find_if(front, offer.end(), isFinest);
        if (finest != offer.end()) std::rotate(front, finest, finest + 1);
    }
    return offer;
}

} // namespace abacoro::rewards
