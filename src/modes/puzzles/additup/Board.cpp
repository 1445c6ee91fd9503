#include "modes/puzzles/additup/Board.h"

#include <algorithm>
#include <ranges>

#include "core/game/Speech.h"
#include "stage/scene/Template.h"

namespace abacoro::puzzles::additup {
namespace {

const ComponentType<Board> type{"AddItUpBoard"};

constexpr std::array<float, Rows> DestinationPosition{195, 65, -65, -195};
constexpr float ShockWaveStrength = 25;
// Seconds.
constexpr float CellStep = 0.05f, DrainedAfter = 0.2f, PopStep = 0.01f;
constexpr float PushTakes = 0.25f, DropsAfter = 0.3f, DropTakes = 0.5f, WobbleStep = 0.2f;

float heightOf(int row) { return DestinationPosition.at(std::size_t(row)); }

void push(Node& node, Vec2 direction) {
    const Vec2 home = node.anchored();
    moveTo(node, home + direction * ShockWaveStrength, PushTakes).then([&node, home] {
        moveTo(node, home, PushTakes).ease(Ease::InQuad);
    });
}

} // namespace

void Board::created() {
    for (int which = 0; which < Columns * Rows; ++which) {
        blocks_.emplace_back(column(columnOf(which)).need<Block>("Block_" + std::to_string(rowOf(which))));
        block(which).button->clicked.subscribe(*this, [this, which] { tapped.raise(which); });
        sendHome(which);
    }
}

void Board::sendHome(int which) { block(which).node().setAnchored({0, heightOf(rowOf(which))}); }

void Board::switchButtons(bool on) {
    for (const Ref<Block>& each : blocks_) each->button->setOn(on);
}

Routine Board::prepare(Honeycomb comb) {
    for (const int which : comb.inPlay()) {
        block(which).drain();
        co_await seconds(CellStep);
    }
    co_await seconds(DrainedAfter);
    for (const int which : comb.inPlay()) {
        block(which).prepare(comb.value(which), comb.colour(which));
        sendHome(which);
    }
}

Routine Board::AnimateGridTopToBottom(std::vector<int> order) {
    Speech(*this).effect("EntryHexaNumber");
    for (const int which : order) {
        block(which).popIn();
        co_await seconds(PopStep);
    }
}

Routine Board::ShockwaveColumnAnimation(std::vector<int> burst, Honeycomb comb) {
    const auto columns = std::ranges::minmax(burst | std::views::transform(columnOf));
    const auto rows = std::ranges::minmax(burst | std::views::transform(rowOf));
    for (int each = 0; each < columns.min; ++each) push(column(each), {-1, 0});
    for (int each = columns.max + 1; each < Columns; ++each) push(column(each), {1, 0});
    for (const int which : comb.inPlay()) {
        if (rowOf(which) >= rows.max)
            push(block(which).node(), {0, -1});
        else if (rowOf(which) <= rows.min)
            push(block(which).node(), {0, 1});
    }
    co_await seconds(DropsAfter);
    for (const int which : comb.inPlay())
        if (std::ranges::count(burst, columnOf(which), columnOf) > 0)
            moveYTo(block(which).node(), heightOf(comb.restingRow(which)), DropTakes).ease(Ease::OutBack);
}

Routine Board::fillWithHoney() {
    for (int which = 0; which < Columns * Rows; ++which) {
        sendHome(which);
        block(which).fillWithHoney();
        co_await seconds(CellStep);
    }
}

Routine Board::wobble() {
    for (int each = 0;; each = (each + 1) % Columns) {
        for (Machine* machine : column(each).allInChildren<Machine>()) machine->trigger("CompleteAnim");
        co_await seconds(WobbleStep);
    }
}

} // namespace abacoro::puzzles::additup
