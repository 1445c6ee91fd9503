#include "modes/puzzles/crossmath/Wagon.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/locale/ArabicLanguageController.h"
#include "core/game/Speech.h"
#include "stage/scene/Template.h"

namespace abacoro::puzzles::crossmath {
namespace {

const ComponentType<Wagon> type{"CrossMathWagon"};

constexpr float Pitch = 102, LightRim = 118; // before the grid is scaled to fill its container
constexpr float DropGap = 0.025f, NodAfter = 0.45f, NodGap = 0.12f, PaintGap = 0.07f;
constexpr int BlocksToAKnock = 4;

} // namespace

void Wagon::load(const Puzzle& puzzle) {
    stopAll();
    deselect();
    for (const auto& [place, old] : std::exchange(blocks_, {})) old->node().destroy();
    grid_->setScale(grid_->size().x / (Pitch * float(puzzle.size)));

    Place last; // the first sum begins in the corner, so this is all that is used
    for (const auto& [place, symbol] : puzzle.cells) last = {place.row, std::max(last.column, place.column)};
    const float across = ArabicLanguageController::direction() * Pitch;
    for (const auto& [place, symbol] : puzzle.cells) {
        Node& cell = *spawn("Templates/CrossMath/Block", *cells_);
        cell.setName(std::to_string(place.row) + "_" + std::to_string(place.column));
        cell.setAnchored(
            {float(2 * place.column - last.column) * across / 2, float(last.row - 2 * place.row) * Pitch / 2});
        Block& made = cell.need<Block>();
        blocks_[place] = made;
        puzzle.blanks.contains(place) ? made.showBlank(false) : made.show(symbol);
        made.clicked().subscribe(*this, [this, at = place] { blankTapped.raise(at); });
    }
}

std::vector<Ref<Node>> Wagon::blocks() const {
    std::vector<Ref<Node>> nodes;
    for (const auto& [place, one] : blocks_) nodes.emplace_back(one->node());
    return nodes;
}

Routine Wagon::dropBlocks() {
    const std::vector<Ref<Node>> nodes = blocks();
    for (const Ref<Node>& one : nodes) trigger(*one, "Hidden");
    for (int count = 0; const Ref<Node>& one : nodes) {
        trigger(*one, "Drop");
        if (count++ % BlocksToAKnock == 0) Speech(*this).effect("CrossMathKnock");
        co_await seconds(DropGap);
    }
}

void Wagon::select(Place blank, const Span& sum) {
    deselect();
    const Vec2 from = block(sum.front()).node().anchored(), to = block(sum.back()).node().anchored();
    light_->setAnchored((from + to) / 2);
    light_->setSize({std::abs(to.x - from.x) + LightRim, std::abs(to.y - from.y) + LightRim});
    light_->setActive(true);
    selectedBlock_->setAnchored(block(blank).node().anchored());
    selectedBlock_->setActive(true);
    block(blank).showBlank(true);
    start("nod", nod(sum));
}

void Wagon::deselect() {
    stop("nod");
    light_->setActive(false);
    selectedBlock_->setActive(false);
}

Routine Wagon::nod(Span sum) {
    co_await seconds(NodAfter);
    for (const Place place : sum) {
        trigger(block(place).node(), "Nod");
        co_await seconds(NodGap);
    }
}

Routine Wagon::paintSolved(Span sum) {
    for (const Place place : sum) {
        block(place).showSolved();
        co_await seconds(PaintGap);
    }
}

// The wheels roll, whoever moves the wagon.
void Wagon::frame() {
    const float degrees = -node().position().x / (frontWheel_->size().x * std::numbers::pi_v<float>)*360;
    if (degrees == frontWheel_->turn()) return;
    frontWheel_->setTurn(degrees);
    backWheel_->setTurn(degrees);
}

} // namespace abacoro::puzzles::crossmath
