// A figure that was lent out is always there for the next one who needs it.
#include <gtest/gtest.h>

#include "house/Loan.h"
#include "stage/Tween.h"
#include "stage/World.h"

using namespace abacoro;

TEST(Loan, ComesHomeWheneverItsScreenGoes) {
    struct {
        const char* what;
        void (*end)(Node& game, Node& screen, Node& figure);
    } const rows[] = {
        {"the screen is removed", [](Node&, Node& screen, Node&) { screen.destroy(); }},
        {"the screen is hidden", [](Node&, Node& screen, Node&) { screen.setActive(false); }},
        {"the game around it is removed", [](Node& game, Node&, Node&) { game.destroy(); }},
        {"while the figure hides in it",
         [](Node& game, Node&, Node& figure) {
             figure.setActive(false);
             game.destroy();
         }},
        {"while it is on its way",
         [](Node&, Node& screen, Node& figure) {
             moveTo(figure, {500, 0}, 1);
             screen.destroy();
         }},
    };
    for (const auto& row : rows) {
        Node& home = world().canvas().addChild("Home");
        Node& game = world().canvas().addChild("Game");
        const Ref<Node> figure = home.addChild("Figure");
        Node& screen = game.addChild("Interlude").addChild("Stage");
        int returns = 0;
        for (int twice = 0; twice < 2; ++twice)
            Loan::begin(*figure, screen, [&] {
                ++returns;
                figure->setParent(home);
            });
        EXPECT_TRUE(figure->isInside(game)) << row.what;
        row.end(game, screen, *figure);
        world().step(1 / 60.f);
        ASSERT_TRUE(figure) << row.what;
        EXPECT_TRUE(figure->isInside(home)) << row.what;
        EXPECT_EQ(returns, 1) << row.what;
        game.destroy();
        home.destroy();
    }
}
