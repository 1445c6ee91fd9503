#include "modes/column/pyramid/PyramidBoard.h"

#include <string>

#include "core/game/Speech.h"
#include "stage/scene/Template.h"

namespace abacoro::column::pyramid {
namespace {

const ComponentType<PyramidBoard> type{"PyramidBoard"};

constexpr float ArrowGrows = 0.3f, ArrowGap = 0.05f, SignGrows = 0.3f, FadesAway = 0.3f;
constexpr float DipDepth = 4.5f, DipDown = 0.042f, DipUp = 0.238f;
constexpr float GroundPasses = -1500, GroundPassesIn = 2; // as in the desert's machine

} // namespace

void PyramidBoard::created() {
    for (PyramidBox* box : node().allInChildren<PyramidBox>()) boxes_.emplace_back(box);
    for (std::size_t number = 1; number <= Steps.size(); ++number) {
        arrows_.emplace_back(node().need("Arrow_" + std::to_string(number)));
        signs_.emplace_back(node().need("AddSign_" + std::to_string(number)));
    }
}

std::vector<Ref<Node>> PyramidBoard::stones() const {
    std::vector<Ref<Node>> stones;
    for (const Ref<PyramidBox>& box : boxes_) stones.emplace_back(box->node());
    return stones;
}

// ---- coming

void PyramidBoard::prepare(const PyramidValues& values) {
    node().setAnchored({0, 0});
    node().setOpacity(1);
    wall_->setActive(false);
    for (std::size_t i = 0; i < StoneCount; ++i) box(i).prepare(values[i], i < GivenCount);
    for (const Ref<Node>& arrow : arrows_) arrow->setScale(0);
    for (const Ref<Node>& sign : signs_) sign->setActive(false);
}

void PyramidBoard::dropStones(const EntryStyle& style) {
    for (std::size_t i = 0; i < StoneCount; ++i) start(box(i).drop(style, style.startOf(i)));
    if (!style.dips) return;
    for (const Step& step : Steps)
        if (step.first < GivenCount) call("dip", style.startOf(step.asked) + style.move, [this] { dip(); });
}

void PyramidBoard::dip() {
    stopTweens(node());
    moveYTo(node(), -DipDepth, DipDown).ease(Ease::OutCubic);
    moveYTo(node(), 0, DipUp).ease(Ease::InOutCubic).delay(DipDown);
}

void PyramidBoard::raiseWall() { wall_->setActive(true); }

void PyramidBoard::growArrows() {
    for (std::size_t i = 0; i < arrows_.size(); ++i)
        scaleTo(*arrows_[i], 1, ArrowGrows).ease(Ease::OutBack).delay(float(i) * ArrowGap);
}

// ---- a sum

void PyramidBoard::ask(std::size_t step) {
    box(Steps[step].asked).ask();
    box(Steps[step].first).bringIntoPlay();
    box(Steps[step].second).bringIntoPlay();
}

Routine PyramidBoard::markPair(std::size_t step) {
    Node& sign = *signs_.at(step);
    frame_->setAnchored(sign.anchored());
    frame_->setActive(true);
    // The plus of the sum before would lie on the frame, as if three numbers were to be added.
    if (step > 0 && Steps[step - 1].second == Steps[step].first) fadeTo(*signs_[step - 1], 0, SignGrows);
    co_await growIn(sign, SignGrows).ease(Ease::Linear);
    Speech(*this).effect("jointAudio");
}

void PyramidBoard::unmarkPair(std::size_t step) {
    trigger(*signs_.at(step), "Done");
    frame_->setActive(false);
    if (step > 0) fadeTo(*signs_[step - 1], 1, SignGrows);
}

// ---- going

void PyramidBoard::fadeAway() { fadeTo(node(), 0, FadesAway); }

void PyramidBoard::stayBehind(float after) {
    moveXTo(node(), GroundPasses, GroundPassesIn).ease(Ease::InSine).delay(after);
}

} // namespace abacoro::column::pyramid
