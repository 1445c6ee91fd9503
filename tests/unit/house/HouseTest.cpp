// The Tovik who visits the screens: he always comes home, and knows what to do while he waits.
#include <gtest/gtest.h>

#include "core/game/Demonstration.h"
#include "core/game/Loan.h"
#include "house/MainScreen_Tovik.h"
#include "house/ManageTovikParent.h"
#include "stage/base/Log.h"
#include "stage/device/Resources.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

using namespace abacoro;
using namespace abacoro::house;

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
        const Ref<Node> game = world().canvas().addChild("Game");
        const Ref<Node> figure = home.addChild("Figure");
        Node& screen = game->addChild("Interlude").addChild("Stage");
        int returns = 0;
        for (int twice = 0; twice < 2; ++twice)
            Loan::begin(*figure, screen, [&] {
                ++returns;
                figure->setParent(home);
            });
        EXPECT_TRUE(figure->isInside(*game)) << row.what;
        row.end(*game, screen, *figure);
        world().step(1 / 60.f);
        ASSERT_TRUE(figure) << row.what;
        EXPECT_TRUE(figure->isInside(home)) << row.what;
        EXPECT_EQ(returns, 1) << row.what;
        if (game) game->destroy();
        home.destroy();
    }
}

TEST(VisitingTovik, ChatsInHisRoom) {
    ASSERT_TRUE(Resources::open());
    const int logged = logCount();
    Node& house = *spawn("Templates/Scenes/MainScreen_Tovik", world().canvas());
    Node& room = world().canvas().addChild("Room");
    MainScreen_Tovik& home = *house.get<MainScreen_Tovik>();
    std::vector<std::string> seen;
    home.tovik().clipStarted.subscribe(
        home, [&](const std::string& clip) { seen.push_back(clip.substr(clip.rfind('/') + 1)); });
    home.OnInitCharacterInSpecificScreen_Tovik(_TovikState::TovikTouch, room);
    while (seen.size() < 27) world().step(1 / 60.f);
    const std::vector<std::string> expected{"Idle",
                                            "Idle",
                                            "Tk_Hi_I'm_Tovik",
                                            "Idle_EB",
                                            "Tk_Wondering",
                                            "Idle",
                                            "Idle",
                                            "Idle",
                                            "Idle",
                                            "Idle",
                                            "Idle",
                                            "Tk_Wondering",
                                            "Idle",
                                            "Idle",
                                            "Idle",
                                            "Idle",
                                            "Tk_Hi",
                                            "Idle",
                                            "Idle",
                                            "Idle",
                                            "Idle",
                                            "Idle",
                                            "Tk_Hi_I'm_Tovik",
                                            "Idle_EB",
                                            "Tk_Wondering",
                                            "Idle",
                                            "Idle"};
    EXPECT_EQ(seen, expected);
    room.destroy();
    EXPECT_EQ(home.tovik().node().parent(), &house);
    house.destroy();
    EXPECT_EQ(logCount(), logged) << lastLog();
}

// In his room there is no game, no second Tovik and no Mirel, and nobody has to tap.
TEST(VisitingTovik, DemonstratesBalloonsAndGifts) {
    ASSERT_TRUE(Resources::open());
    const int logged = logCount();
    Node& house = *spawn("Templates/Scenes/MainScreen_Tovik", world().canvas());
    MainScreen_Tovik& home = house.need<MainScreen_Tovik>();
    Demonstration::isFromDemoScreen = true;
    int ends = 0;
    Demonstration::OnOver.subscribe(home, [&] { ++ends; });
    for (const std::string name : {"TovikBalloonPopScreen", "FindTovikGiftScreen"}) {
        Node& room = world().canvas().addChild("Room");
        const Ref<Node> screen = spawn("Templates/UIScreens/" + name, room);
        const Node& tovik = home.tovik().node();
        bool wasSeen = false;
        ends = 0;
        for (int frame = 0; frame < 30 * 60; ++frame) {
            world().step(1 / 60.f);
            wasSeen |= tovik.isShown() && tovik.isInside(room) && tovik.scale().x > 0.5f;
        }
        EXPECT_TRUE(wasSeen) << name;
        EXPECT_EQ(ends, 1) << name;
        EXPECT_EQ(tovik.parent(), &house) << name;
        room.destroy();
    }
    Demonstration::isFromDemoScreen = false;
    house.destroy();
    EXPECT_EQ(logCount(), logged) << lastLog();
}

// Each show ends with Tovik at home, and there is never long nothing to see.
TEST(VisitingTovik, PerformsAndGoesHome) {
    ASSERT_TRUE(Resources::open());
    const int logged = logCount();
    Node& house = *spawn("Templates/Scenes/MainScreen_Tovik", world().canvas());
    MainScreen_Tovik& home = *house.get<MainScreen_Tovik>();
    Demonstration::isFromDemoScreen = true;
    for (const _TovikState show :
         {_TovikState::Jump, _TovikState::Brush, _TovikState::BalloonRelease, _TovikState::PeekBoo}) {
        Node& room = world().canvas().addChild("Room");
        room.setAnchors({0, 0}, {1, 1});
        const Node& tovik = home.tovik().node();
        const float lowerEdge = -world().canvasSize().y / 2;
        tovik.get<ManageTovikParent>()->StartShow(show, room);
        float passed = 0, unseen = 0, longestUnseen = 0;
        while (tovik.isInside(room)) {
            world().step(1 / 60.f);
            passed += 1 / 60.f;
            const Rect place = tovik.canvasRect();
            unseen = place.y + place.h > lowerEdge ? 0 : unseen + 1 / 60.f;
            longestUnseen = std::max(longestUnseen, unseen);
            ASSERT_LT(passed, 20) << int(show);
        }
        EXPECT_GT(passed, 5) << int(show);
        if (show == _TovikState::PeekBoo)
            EXPECT_NEAR(longestUnseen, 2.6f, 0.1f) << "the bushes rustle first";
        else
            EXPECT_LT(longestUnseen, 1.2f) << int(show);
        EXPECT_FALSE(tovik.isShown()) << int(show);
        room.destroy();
    }
    Demonstration::isFromDemoScreen = false;
    house.destroy();
    EXPECT_EQ(logCount(), logged) << lastLog();
}
