#include "rewards/stickers/Stickers.h"

#include <algorithm>

#include "base/ExtentionMenthods.h"

namespace abacoro::rewards {
namespace {
constexpr int FinestInFront = 4;
bool isFinest(int number) { return number >= 77; }
} // namespace

std::string stickerPicture(int number) { return "Texture/Stickers/" + std::to_string(number); }

bool IsSpecialSticker(int number) { return (number >= 51 && number <= 56) || isFinest(number); }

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
