// How the stones of a new pyramid come in: each drops into its place while it fades in, row after row from the lowest.
#pragma once

#include <array>

#include "base/Stage.h"
#include "modes/column/pyramid/Pyramid.h"
#include "stage/scene/Tween.h"

namespace abacoro::column::pyramid {

// Times are seconds.
struct EntryStyle {
    std::array<float, 4> rowStarts;
    float stoneGap; // between two stones of a row
    float move;
    Ease moveEase;
    float fadeDelay, fade;
    Ease fadeEase;
    bool dips; // the pyramid gives way a little under each stone of the second row

    float startOf(std::size_t stone) const;
};

// One stone after the other, each with a small bounce.
inline constexpr EntryStyle Ladder{{0, 0.2f, 0.4f, 0.4f}, 0.15f, 0.7f, Ease::OutBack, 0, 0.8f, Ease::OutQuad, false};
// Whole rows at once.
inline constexpr EntryStyle DropFade{{0, 0.2f, 0.4f, 0.4f}, 0, 0.7f, Ease::OutCubic, 0, 0.6f, Ease::Linear, false};
// A slow wave along each row.
inline constexpr EntryStyle LeftToRight{
    {0.2f, 0.4625f, 0.725f, 0.9875f}, 0.1225f, 0.875f, Ease::Linear, 0.48125f, 0.7f, Ease::OutQuad, true};

// When the slowest style has brought in all below the top. It paces the opening, whichever style plays.
float GetEntryAnimationCompletionTime();

} // namespace abacoro::column::pyramid
