#include "hub/life/DestroyLIne.h"

#include <algorithm>

#include "base/Chance.h"
#include "base/Lists.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {
const ComponentType<DestroyLIne> type{"DestroyLIne"};

constexpr float StepsADot = 5;
constexpr Rect Grain{-6, -6, 12, 12}, Duster{-22, -32, 44, 64};
constexpr float GrainTurn = 137.5f; // degrees from step to step: no two neighbours look alike
constexpr Color White{1, 1, 1}, Yellow{1, 0.92f, 0.5f};

// Digits for which there are no strokes leave the whole sum in Western ones.
std::vector<std::string> signsOf(std::string_view sum) {
    std::vector<std::string> western, own;
    for (const char sign : sum) {
        western.emplace_back(1, sign);
        own.push_back(ArabicLanguageController::inChosenDigits(western.back()));
        if (const std::string special = own.back() + currentLanguage(); canChalk(special)) own.back() = special;
    }
    return std::ranges::all_of(own, canChalk) ? own : western;
}
} // namespace

void DestroyLIne::chooseSum(std::span<const BoardText> texts) {
    const BoardText& text = anyForShow(texts);
    way_ = chalkWay(signsOf(text.sum), node().toCanvas().determinant() < 0);
    secondsADot_ = text.secondsADot;
    written_ = 0;
}

float DestroyLIne::writingSeconds() const { return float(way_.size()) / StepsADot * secondsADot_; }

Vec2 DestroyLIne::writeUpTo(float share) {
    written_ = 1 + std::size_t(share * float(way_.size() - 1));
    return way_[written_ - 1].at;
}

void DestroyLIne::wipeAt(Vec2 duster) {
    for (ChalkStep& step : way_)
        if (Duster.contains(step.at - duster)) step.touches = false;
}

void DestroyLIne::draw(Painter& painter, const Affine& place, Color tint) {
    if (!grain_) grain_ = painter.picture("Texture/Hub/Life/chalk");
    if (!grain_) return;
    const Rect whole{0, 0, grain_->size().x, grain_->size().y};
    for (std::size_t i = 0; i < written_; ++i) {
        const ChalkStep& step = way_[i];
        if (!step.touches) continue;
        const Color chalk = step.sign == way_.back().sign ? Yellow : White; // the answer stands out
        painter.quad(grain_, whole, Grain, place * Affine::placed(step.at, float(i) * GrainTurn), tint * chalk);
    }
}

} // namespace abacoro::hub
