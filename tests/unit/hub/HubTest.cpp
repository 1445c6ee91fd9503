// The home screen's catalogue, how many games stand in which row, and games that have to be fetched.
#include <gtest/gtest.h>
#include <unistd.h>

#include <array>
#include <map>
#include <ranges>
#include <set>

#include "base/App.h"
#include "content/sound/BgmusicChange.h"
#include "core/navigation/GameMode.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "data/GameDataManager.h"
#include "hub/MainMenu.h"
#include "hub/Rows.h"
#include "stage/device/Delivery.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "stage/figure/Figure.h"
#include "unit/Logged.h"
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

namespace {

namespace fs = std::filesystem;
const std::string Pyramid = "AdditionPyramidMode_GamePlay", NoInternet = "NoInternetConnectionErrorPopup";

// The app with one game whose whole screen lies in a pack.
struct PackGame : testing::Test {
    const fs::path folder = fs::temp_directory_path() / ("hub-test-" + std::to_string(getpid()));
    const Registered<GameMode> pyramid{{.screenName = Pyramid}};

    void SetUp() override {
        fs::create_directories(folder / "packs");
        ASSERT_TRUE(Resources::open());
        fs::create_directory_symlink(Resources::folder(), folder / "content");
        fs::create_symlink(Delivery::shipped("englishsound_en"), folder / "packs/englishsound_en.pack");
        writePack(folder / "packs/mode_wordproblem.pack", "Templates/UIScreens/" + Pyramid + ".xml",
                  "<node stretch=\"all\"/>");
        ASSERT_TRUE(Storage::open(folder / "data"));
        ASSERT_TRUE(Resources::open(folder / "content"));
    }
    void TearDown() override {
        while (world().canvas().childCount() > 0) world().canvas().child(0).destroy();
        Storage::close();
        Resources::close();
        fs::remove_all(folder);
    }

    static void set(const std::map<std::string, std::string>& facts) {
        for (const auto& [fact, value] : facts) Device::setFact(fact, value);
    }
    static void pass(float seconds) {
        for (int i = 0; i < int(seconds * 60); ++i) world().step(1 / 60.f);
    }
    // Starts the app and opens the game's group; that takes 7 s.
    static void begin(const std::map<std::string, std::string>& facts) {
        set(facts);
        startApp(StartAt::MainScene);
        pass(4);
        MainMenu::Instance().OnNewModeButtonClick(*world().find("AdditionBtn"));
        pass(3);
    }
    static void tap(const char* game = "AdditionPyramidMode") { MainMenu::Instance().onModeButton(*modeButton(game)); }
    static void leave() {
        StackManager::Instance().OnBackButtonPressed(true);
        if (modeOfScreen(top())) StackManager::Instance().OnBackButtonPressed(true);
        pass(3);
    }
    static std::string top() { return StackManager::Instance().GetPeekScreenName(); }
    static std::string mark() {
        const Node& button = *MainMenu::Instance().button("AdditionPyramidMode");
        return std::string(button.find("download")->isShown() ? "arrow" : "") +
               (button.find("downloading")->isShown() ? "ring" : "");
    }
};

using HubRows = PackGame;

// However many games a grown-up has left in a group, none is cut, covered, or too small for a finger.
TEST_F(HubRows, FitEveryScreen) {
    begin({});
    MainMenu& hub = MainMenu::Instance();
    const std::pair<Vec2, float> screens[] = {{{1024, 768}, 0}, {{1136, 640}, 0}, {{1422, 640}, 0}, {{1422, 640}, 120}};
    for (const ModeButton& hidden : modeButtons() | std::views::take(9)) {
        for (const auto& [pixels, notch] : screens) {
            SCOPED_TRACE(testing::Message() << hub.totalVisibleCount << " games at " << pixels.x << ", " << notch);
            set({{"notch", std::to_string(int(notch)) + " 0 " + std::to_string(int(notch)) + " 0"}});
            world().setScreen(pixels + Vec2{0, notch > 0 ? 1.f : 0.f}); // a notch comes with another screen
            pass(2);
            std::vector<const Node*> shown{world().find("btn_Home"), world().find("AdditionBanner")};
            for (const ModeButton& mode : modeButtons())
                if (hub.button(mode.field)->isShown()) shown.push_back(hub.button(mode.field).get());
            const Vec2 half = world().canvasSize() * 0.5f + Vec2{1 - notch, 1};
            for (const Node* one : shown) {
                const Rect r = one->canvasRect();
                EXPECT_TRUE(r.x > -half.x && r.x + r.w < half.x && r.y > -half.y && r.y + r.h < half.y) << one->name();
                EXPECT_GE(r.w, 90) << one->name();
                for (const Node* other : shown)
                    EXPECT_TRUE(other == one || !r.overlaps(other->canvasRect())) << one->name() << other->name();
            }
        }
        const int before = hub.totalVisibleCount;
        GameDataManager::SetPrefsValue(std::string(hidden.visibleKey), "1");
        hub.CheckVisibility();
        ASSERT_EQ(hub.totalVisibleCount, before - 1);
    }
}

TEST_F(PackGame, AStoredOneOpensAtTheFirstTapWhateverIsLacking) {
    begin({{"packs", "stored"}, {"network", "off"}, {"storage", "100"}});
    EXPECT_EQ(mark(), "");
    tap();
    pass(3);
    EXPECT_EQ(top(), Pyramid);
    EXPECT_FALSE(MainMenu::Instance().isActive());
    EXPECT_EQ(Storage::getInt("isAdditionPyramidModeOpen"), 1);

    // The hub beneath it takes no tap, and the music that returns after a round is the game's.
    pass(3);
    const Vec2 other = MainMenu::Instance().button("AddPuzzleMode")->position();
    const auto touch = [&] {
        world().input.press(0, other);
        pass(0.1f);
        world().input.release(0);
        pass(3);
    };
    BgmusicChange::Instance().start(BgmusicChange::Instance().StartPlayAgain());
    touch();
    EXPECT_EQ(top(), Pyramid);
    EXPECT_EQ(BgmusicChange::BgSource().clip->name, "GamePlayBg1");

    leave();
    EXPECT_EQ(top(), "MainScreen");
    EXPECT_TRUE(MainMenu::Instance().node().find("MainBg")->isShown());
    touch();
    EXPECT_EQ(top(), "AdditionPuzzle");
}

TEST_F(PackGame, AFarOneComesUnaskedAndMayTakeLong) {
    begin({{"packs", "remote"}, {"network", "on"}, {"delivery", "30"}});
    EXPECT_EQ(mark(), "ring");
    tap();
    pass(22);
    EXPECT_EQ(mark(), "ring");
    pass(3);
    EXPECT_EQ(mark(), "");
    EXPECT_EQ(top(), "MainScreen");
    EXPECT_EQ(std::ranges::count(Device::record(), "fetch mode_wordproblem"), 1);
    tap();
    pass(3);
    EXPECT_EQ(top(), Pyramid);
}

TEST_F(PackGame, WhatIsInTheWayIsToldAndTheArrowComesBack) {
    const struct {
        std::map<std::string, std::string> facts;
        float ring; // seconds
        std::string notice;
    } troubles[] = {
        {{{"network", "off"}, {"storage", "499"}}, 0, "NewCCSpaceError"},
        {{{"storage", "499"}}, 0, "NewCCSpaceError"},
        {{{"network", "off"}}, 0, NoInternet},
        {{{"delivery", "error"}}, 1.5f, NoInternet},
        {{{"delivery", "stuck"}}, 9, NoInternet},
        {{{"wifi", "off"}, {"consent", "no"}}, 1.5f, NoInternet},
    };
    begin({{"packs", "remote"}, {"network", "on"}, {"delivery", "error"}});
    EXPECT_EQ(top(), "MainScreen") << "nobody has asked for the pack yet";
    for (const auto& [facts, ring, notice] : troubles) {
        SCOPED_TRACE(facts.begin()->first + " " + facts.begin()->second);
        set({{"network", "on"}, {"storage", "500"}, {"delivery", "ok"}, {"wifi", "on"}});
        set(facts);
        EXPECT_EQ(mark(), "arrow");
        tap();
        pass(ring - 0.2f);
        EXPECT_EQ(mark(), ring > 0 ? "ring" : "arrow");
        pass(0.4f);
        EXPECT_EQ(top(), notice);
        leave();
    }
    EXPECT_TRUE(logged({"the connection broke off", "the connection broke off", "Pack timeout reached"}));
}

TEST_F(PackGame, AFetchGoesOnWhileTheChildPlaysSomethingElse) {
    begin({{"packs", "remote"}, {"network", "off"}});
    for (const auto& [delivery, after] : {std::pair{"stuck", "arrow"}, {"6", ""}}) {
        set({{"network", "on"}, {"delivery", delivery}});
        tap();
        pass(2);
        tap("AddPuzzleMode");
        pass(10);
        EXPECT_EQ(top(), "AdditionPuzzle");
        leave();
        EXPECT_EQ(mark(), after);
    }
    EXPECT_TRUE(logged({"Pack timeout reached"}));
}

TEST_F(PackGame, OneThatAsksForItsNumbersGetsTheFirstAnswer) {
    const std::string compare = "CompareAdditionMode_GamePlay";
    const Registered<GameMode> game{{.screenName = compare}};
    writePack(folder / "packs/mode_compareaddition.pack", "Templates/UIScreens/" + compare + ".xml", "<node/>");
    begin({{"packs", "stored"}});
    tap("CompareAdditionMode");
    pass(2);
    ASSERT_EQ(top(), "PuzzleObjectModeSelectRangePopUp");
    for (const char* card : {"btnMedium", "btnHard"}) world().find(card)->get<Button>()->clicked.raise();
    pass(1.1f);
    EXPECT_EQ(top(), compare);
    EXPECT_EQ(GameUIController::Instance().GameModeType, "Medium");
}

TEST_F(PackGame, AFigureLearnsTheClipsOfAPackThatComesLater) {
    writePack(folder / "packs/mode_sudoku.pack", "Figures/Tovik/Late.clips", "clip Late\n    length 2.5\n");
    begin({{"packs", "remote"}, {"network", "on"}, {"delivery", "9"}});
    Figure& tovik = *MainMenu::Instance().node().getInChildren<Figure>();
    EXPECT_FALSE(tovik.has("Late"));
    pass(3);
    EXPECT_EQ(tovik.length("Late"), 2.5f);
}

} // namespace
