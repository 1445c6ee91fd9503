// The home screen's catalogue, how many games stand in which row, and games that have to be fetched.
#include <gtest/gtest.h>
#include <unistd.h>

#include <array>
#include <set>

#include "base/App.h"
#include "core/navigation/GameMode.h"
#include "core/navigation/StackManager.h"
#include "hub/MainMenu.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "unit/PackFile.h"

using namespace abacoro;
using namespace abacoro::hub;

TEST(Hub, RowsHoldEveryNumberOfGames) {
    constexpr std::array<Rows, 18> Expected{{{0, 0, 0},
                                             {1, 0, 0},
                                             {2, 0, 0},
                                             {3, 0, 0},
                                             {4, 0, 0},
                                             {3, 2, 0},
                                             {3, 3, 0},
                                             {3, 4, 0},
                                             {4, 4, 0},
                                             {4, 5, 0},
                                             {5, 5, 0},
                                             {5, 6, 0},
                                             {3, 4, 5},
                                             {3, 5, 5},
                                             {4, 5, 5},
                                             {5, 5, 5},
                                             {8, 8, 0},
                                             {8, 9, 0}}};
    for (int games = 0; games < int(Expected.size()); ++games)
        EXPECT_EQ(rowsOf(games), Expected[std::size_t(games)]) << games << " games";
}

TEST(Hub, EveryGroupHasItsGames) {
    std::set<std::string_view> fields, keys;
    std::array<int, 3> shown{};
    for (const ModeButton& mode : modeButtons()) {
        fields.insert(mode.field);
        keys.insert(mode.visibleKey);
        shown.at(std::size_t(mode.group)) += !mode.keepsHidden;
    }
    EXPECT_EQ(fields.size(), 29u);
    EXPECT_EQ(keys.size(), 29u);
    EXPECT_EQ(shown, (std::array<int, 3>{10, 6, 11}));
}

// A game whose whole screen lies in a pack on the other side of the network.
TEST(Hub, FetchesAGameAndOpensItAtTheNextTap) {
    namespace fs = std::filesystem;
    const fs::path folder = fs::temp_directory_path() / ("hub-test-" + std::to_string(getpid()));
    fs::create_directories(folder / "packs");
    ASSERT_TRUE(Resources::open());
    fs::create_directory_symlink(Resources::folder(), folder / "content");
    writePack(folder / "packs/mode_wordproblem.pack", "Templates/UIScreens/AdditionPyramidMode_GamePlay.xml",
              "<node stretch=\"all\"/>");
    ASSERT_TRUE(Storage::open(folder / "data"));
    ASSERT_TRUE(Resources::open(folder / "content"));
    Device::setFact("packs", "remote");
    Device::setFact("network", "on");

    const Registered<GameMode> pyramid{{.screenName = "AdditionPyramidMode_GamePlay"}};
    const auto pass = [](float seconds) {
        for (int i = 0; i < int(seconds * 60); ++i) world().step(1 / 60.f);
    };
    startApp(StartAt::MainScene);
    pass(4);
    MainMenu& hub = MainMenu::Instance();
    hub.OnNewModeButtonClick(*world().find("AdditionBtn"));
    pass(3);
    const Node& button = *hub.button("AdditionPyramidMode");
    const auto shows = [&](const char* icon) { return button.find(icon)->isShown(); };
    const auto tap = [&] { hub.onModeButton(*modeButton("AdditionPyramidMode")); };
    EXPECT_TRUE(shows("download"));

    // What is in the way is told, the lack of room first.
    const std::array<std::array<const char*, 3>, 3> lacks{{{"off", "100", "NewCCSpaceError"},
                                                           {"on", "100", "NewCCSpaceError"},
                                                           {"off", "9000", "NoInternetConnectionErrorPopup"}}};
    for (const auto& [network, storage, notice] : lacks) {
        Device::setFact("network", network);
        Device::setFact("storage", storage);
        tap();
        pass(2);
        EXPECT_EQ(StackManager::Instance().GetPeekScreenName(), notice);
        StackManager::Instance().OnBackButtonPressed(true);
        pass(1);
    }
    Device::setFact("network", "on");

    tap();
    EXPECT_TRUE(shows("downloading"));
    pass(4);
    EXPECT_FALSE(shows("downloading"));
    EXPECT_FALSE(shows("download"));
    EXPECT_EQ(StackManager::Instance().GetPeekScreenName(), "MainScreen");

    tap();
    pass(3);
    EXPECT_EQ(StackManager::Instance().GetPeekScreenName(), "AdditionPyramidMode_GamePlay");
    EXPECT_TRUE(hub.isActive());
    EXPECT_EQ(Storage::getInt("isAdditionPyramidModeOpen"), 1);

    StackManager::Instance().OnBackButtonPressed(true);
    StackManager::Instance().OnBackButtonPressed(true);
    pass(3);
    EXPECT_EQ(StackManager::Instance().GetPeekScreenName(), "MainScreen");
    EXPECT_TRUE(hub.node().find("MainBg")->isShown());

    while (world().canvas().childCount() > 0) world().canvas().child(0).destroy();
    Storage::close();
    Resources::close();
    fs::remove_all(folder);
}
