#include "modes/learning/Questions.h"

#include <algorithm>

#include "core/drag/Numbers.h"

namespace abacoro::learning {
namespace {

using drag::chance;

Equation drawSum(int most) {
    int first = chance(1, most), second = chance(1, most);
    // A sum that is too large gets a smaller number in place of the smaller one of the two.
    if (first + second > most) {
        if (second < first)
            first = chance(1, most - first);
        else
            second = chance(1, most - second);
    }
    return {first, second, '+'};
}

std::vector<Equation> allDifferences(int most) {
    std::vector<Equation> all;
    for (int first = 1; first <= most; ++first)
        for (int second = 1; second < first; ++second) all.push_back({first, second, '-'});
    return all;
}

} // namespace

void Questions::draw(std::string_view range, int solved) {
    const int most = std::min(largest_, drag::largestNumber(range, solved));
    if (now_.adds()) {
        const Equation before = now_;
        do now_ = drawSum(most);
        while (now_ == before);
    } else {
        const bool widest = solved == 20 && (range == "1-20" || range == "1-50");
        if (renews_ && widest) pool_.clear();
        if (pool_.empty()) pool_ = allDifferences(most);
        auto picked = pool_.begin();
        do picked = pool_.begin() + chance(0, int(pool_.size()) - 1);
        while (*picked == now_); // a pool that is filled anew holds the last question again
        now_ = *picked;
        pool_.erase(picked);
    }
    options_ = drag::drawOptions(now_.result(), most);
}

} // namespace abacoro::learning
