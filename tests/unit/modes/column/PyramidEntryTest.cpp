/*
 * Plays three entry styles of the pyramid's stones on a spawned template, moving the world on in
 * steps of a sixtieth of a second. Heights and opacities are noted before the drop, then compared
 * shortly before and shortly after the expected end. The node is destroyed after its row, so the
 * next style starts on a new board.
 */
#include <gtest/gtest.h>

#include "Aids.h"
#include "modes/column/pyramid/PyramidBoard.h"
#include "stage/device/Delivery.h"
#include "stage/device/Resources.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"
#include "stage/sound/Sound.h"

using namespace abacoro;
using namespace abacoro::column::pyramid;

namespace {

TEST(PyramidEntry, EveryStyleBringsEveryStoneToItsPlaceInTime) {
    ASSERT_TRUE(Resources::open());
    ASSERT_TRUE(Resources::openPack("mode_wordproblem", Delivery::shipped("mode_wordproblem")));
    sounds().open("mode_wordproblem");
    EXPECT_FLOAT_EQ(GetEntryAnimationCompletionTime(), 2.02875f);
    const struct {
        const EntryStyle& style;
        float endsAt;
        bool dips;
    } rows[] = {{Ladder, 1.35f, false}, {DropFade, 1.1f, false}, {LeftToRight, 2.17f, true}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.endsAt);
        Node& node = *spawn("Templates/Pyramid/Stones", world().canvas());
        PyramidBoard& board = node.need<PyramidBoard>();
        const auto looks = [&board] {
            std::vector<std::pair<float, float>> all;
            for (const Ref<Node>& stone : board.stones()) all.emplace_back(stone->anchored().y, stone->opacity());
            return all;
        };
        auto built = looks();
        // The stones must end fully opaque, whatever opacity the template gives them.
        for (auto& stone : built) stone.second = 1;

        board.dropStones(row.style);
        bool dipped = false;
        for (float time = 0; time < row.endsAt - 0.1f; time += 1 / 60.f) {
            world().step(1 / 60.f);
            dipped |= node.anchored().y < -4;
        }
        // The loop stops about 0.1 seconds early, when something must still differ. For Ladder
        // that is near 1.25, and the pass leads to about 1.4.
        EXPECT_NE(looks(), built);
        pass(0.15f);
        EXPECT_EQ(looks(), built);
        EXPECT_EQ(dipped, row.dips);
        EXPECT_EQ(node.anchored().y, 0);
        node.destroy();
    }
}

} // namespace
