#include "modes/column/pyramid/Entry.h"

#include <algorithm>

namespace abacoro::column::pyramid {

float EntryStyle::startOf(std::size_t stone) const {
    std::size_t row = 0;
    for (; stone >= GivenCount - row; ++row) stone -= GivenCount - row;
    return rowStarts[row] + float(stone) * stoneGap;
}

float GetEntryAnimationCompletionTime() {
    const EntryStyle& slowest = LeftToRight;
    return slowest.startOf(Steps.back().second) + std::max(slowest.move, slowest.fadeDelay + slowest.fade);
}

} // namespace abacoro::column::pyramid
