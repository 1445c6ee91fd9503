// The home screen's catalogue, how many games stand in which row, and games that have to be fetched.
#include <gtest/gtest.h>
#include <unistd.h>

#include <array>
#include <map>
#include <ranges>
#include <set>

#include "Aids.h"
#include "base/App.h"
#include "base/Nodes.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/sound/BgmusicChange.h"
#include "core/navigation/GameMode.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "data/ConstantData.h"
#include "data/GameDataManager.h"
#include "hub/MainMenu.h"
#include "hub/Rows.h"
#include "hub/life/ChalkStrokes.h"
#include "stage/base/Probe.h"
#include "stage/base/Utf8.h"
#include "stage/device/Delivery.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "stage/figure/Figure.h"
#include "stage/paint/Textures.h"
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

TEST(Hub, EveryGameHasANameAndASettingOfItsOwn) {
    std::set<std::string_view> fields, keys;
    for (const ModeButton& mode : modeButtons()) {
        fields.insert(mode.field);
        keys.insert(mode.visibleKey);
    }
    EXPECT_EQ(fields.size(), modeButtons().size());
    EXPECT_EQ(keys.size(), modeButtons().size());
}

// One that is missing would put the whole sum in Western digits.
TEST(Hub, TheChalkWritesTheDigitsOfSevenScripts) {
    for (const char32_t zero : {U'0', U'٠', U'۰', U'०', U'০', U'૦', U'੦'})
        for (const char32_t digit : {1, 2, 3, 4, 5, 7}) {
            std::string sign;
            append(sign, zero + digit);
            EXPECT_TRUE(canChalk(sign)) << sign;
        }
    for (const char* urdu : {"۴UR", "۷UR"}) EXPECT_TRUE(canChalk(urdu)) << urdu;
}

namespace {

namespace fs = std::filesystem;
const std::string Pyramid = "AdditionPyramidMode_GamePlay", NoInternet = "NoInternetConnectionErrorPopup";

// The app with one game whose whole screen lies in a pack.
struct PackGame : testing::Test {
    const OwnFolder folder;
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
        (*Probe::find("returning"))("");
    }
    void TearDown() override {
        destroyChildren(world().canvas());
        Storage::close();
        Resources::close();
    }

    static void set(const std::map<std::string, std::string>& facts) {
        for (const auto& [fact, value] : facts) Device::setFact(fact, value);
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
    for (const ModeButton& hidden : modeButtons().first(9)) {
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
                    EXPECT_TRUE(other == one || !r.overlaps(other->canvasRect()))
                        << one->name() << " and " << other->name();
            }
        }
        const int before = hub.totalVisibleCount;
        offer(hidden, false);
        hub.CheckVisibility();
        ASSERT_EQ(hub.totalVisibleCount, before - 1);
    }
}

// The home screen at its fullest: every side button, and the longest name.
struct FullHub : PackGame {
    static void fill(const std::map<std::string, std::string>& facts) {
        set(facts);
        Storage::set("isKeyboardHelpOff", 1);
        startApp(StartAt::MainScene);
        pass(4);
        ASSERT_TRUE(GameDataManager::Instance().CreateNewStudent(std::string(GameDataManager::LongestName, 'W')));
        pass(1);
        for (const char* name : {"ForChildren", "ForGrownUps"}) {
            Node& edge = MainMenu::Instance().sideButtons().node().need(name);
            edge.setActive(true);
            for (int i = 0; i < edge.childCount(); ++i) edge.child(i).setActive(true);
        }
        pass(1);
    }
    static std::vector<Node*> buttons() {
        std::vector<Node*> shown;
        for (Button* one : MainMenu::Instance().node().allInChildren<Button>())
            if (one->node().isShown()) shown.push_back(&one->node());
        return shown;
    }
    // At home, and in each group.
    static void inEveryView(const std::function<void()>& look) {
        look();
        for (const char* group : {"AdditionBtn", "SubstractionBtn", "Fun Games"}) {
            SCOPED_TRACE(group);
            MainMenu::Instance().OnNewModeButtonClick(*world().find(group));
            pass(3);
            look();
            MainMenu::Instance().OnHomeButtonClick(*world().find("btn_Home"));
            pass(3);
        }
    }
    static void hit(const std::string& key) {
        world().input.keyDown(key);
        pass(0.05f);
        world().input.keyUp(key);
        pass(0.05f);
    }
};

TEST_F(FullHub, NothingOverlapsOrLiesUnderANotch) {
    fill({});
    const std::pair<Vec2, int> screens[] = {{{1024, 768}, 0}, {{1080, 720}, 0},   {{1136, 640}, 0},
                                            {{1422, 640}, 0}, {{1422, 641}, 120}, {{1136, 640}, 120}};
    for (const auto& [pixels, notch] : screens) {
        SCOPED_TRACE(testing::Message() << pixels.x << " wide, notch " << notch);
        set({{"notch", std::to_string(notch) + " 0 " + std::to_string(notch) + " 0"}});
        world().setScreen(pixels);
        pass(2);
        const Vec2 half = world().canvasSize() * 0.5f - Vec2{float(notch), 0};
        inEveryView([half] {
            std::vector<Node*> shown = buttons();
            EXPECT_GE(shown.size(), 14u);
            for (const char* name : {"Logo", "AdditionBanner", "SubtractionBanner", "FunGamesBanner"})
                if (Node* sign = world().find(name)) shown.push_back(sign);
            for (const Node* one : shown) {
                const Rect r = one->canvasRect();
                EXPECT_TRUE(r.x > -half.x && r.x + r.w < half.x && r.y > -half.y) << one->name();
                for (const Node* other : shown)
                    EXPECT_TRUE(other == one || !r.overlaps(other->canvasRect())) << one->name() << other->name();
            }
        });
    }
}

TEST_F(FullHub, TheArrowKeysReachEveryButtonWithTheFrame) {
    fill({{"keyboard", "on"}});
    inEveryView([] {
        std::vector<Node*> reached{world().input.focus()};
        ASSERT_TRUE(reached[0]);
        for (std::size_t i = 0; i < reached.size(); ++i)
            for (const char* key : {"Left", "Right", "Up", "Down"}) {
                world().input.setFocus(reached[i]);
                hit(key);
                Node* now = world().input.focus();
                if (std::ranges::count(reached, now) > 0) continue;
                reached.push_back(now);
                const Node* frame = world().find("HighlightImage");
                EXPECT_TRUE(frame && frame->isInside(*now)) << now->name();
            }
        for (Node* one : buttons()) EXPECT_EQ(std::ranges::count(reached, one), 1) << one->name();
    });
}

TEST_F(FullHub, TheDimmerHoldsTheFocusAndTakesTheBackKey) {
    fill({{"keyboard", "on"}});
    const Node* first = world().input.focus();
    world().find("NumberTypeSelect")->need("BlackBG").setActive(true);
    hit("Right");
    EXPECT_EQ(world().input.focus(), first);
    Storage::set("NumberLocalizeHelpDisplayed", 0);
    hit("Back");
    EXPECT_EQ(top(), "MainScreen");
    EXPECT_FALSE(world().find("BlackBG"));
    EXPECT_EQ(Storage::getInt("NumberLocalizeHelpDisplayed"), 1);
}

TEST_F(PackGame, EveryButtonHasItsGame) {
    for (const ModeButton& mode : modeButtons()) EXPECT_TRUE(modeOfScreen(mode.screen)) << mode.field;
}

TEST_F(PackGame, TheMouseHasAPicture) {
    begin({});
    EXPECT_TRUE(readPicture(world().input.cursor + ".png"));
}

TEST_F(PackGame, AtChristmasTheLightsInTheTreeBlink) {
    ConstantData::ActiveTheme = Themes::TovikRoomChristmas;
    begin({});
    const bool wereOn = world().find("Light2");
    pass(0.82f);
    EXPECT_NE(bool(world().find("Light2")), wereOn);
    EXPECT_FALSE(world().find("EasterBunny"));
    ConstantData::ActiveTheme = Themes::Easter;
}

TEST_F(PackGame, TheHouseIsFetchedAtATapAndOpensAtTheNext) {
    writePack(folder / "packs/tovikroomrewamp.pack", "Templates/UIScreens/TovikRoomRewamp.xml", "<node/>");
    begin({{"packs", "remote"}, {"network", "off"}});
    const auto tapHouse = [](float wait) {
        world().find("btn_Room")->need<Button>().press();
        pass(wait);
    };
    const auto marks = [] {
        std::string shown;
        for (const char* name : {"download", "downloading", "alert"})
            if (world().find("btn_Room")->need(name).isShown()) shown += name;
        return shown;
    };
    const std::pair<std::map<std::string, std::string>, std::string> troubles[] = {
        {{{"network", "off"}, {"storage", "499"}}, NoInternet},
        {{{"network", "on"}}, "NewCCSpaceError"},
        {{{"storage", "500"}, {"delivery", "error"}}, NoInternet}};
    for (const auto& [facts, notice] : troubles) {
        set(facts);
        tapHouse(4);
        EXPECT_EQ(top(), notice);
        leave();
        EXPECT_EQ(marks(), "download");
    }
    EXPECT_TRUE(logged({"the connection broke off"}));

    set({{"delivery", "3"}});
    tapHouse(1.5f);
    EXPECT_EQ(marks(), "downloading");
    tapHouse(5);
    EXPECT_EQ(marks(), "alert");
    EXPECT_EQ(top(), "MainScreen");
    tapHouse(1);
    EXPECT_EQ(top(), "TovikRoomRewamp");
    leave();
    EXPECT_EQ(marks(), "");
}

// No archive of the house lies beside this app.
TEST_F(PackGame, TheHouseHasItsButtonWherePacksComeFromTheWeb) {
    begin({{"packs", "https://example.org/packs"}, {"network", "off"}});
    EXPECT_TRUE(world().find("btn_Room")->isShown());
    EXPECT_TRUE(world().find("btn_Room")->need("download").isShown());
    EXPECT_TRUE(world().find("btn_Wifi")->isShown());
}

TEST_F(PackGame, AStoredOneOpensAtTheFirstTapWhateverIsLacking) {
    begin({{"packs", "stored"}, {"network", "off"}, {"storage", "100"}});
    EXPECT_EQ(mark(), "");
    const Node& badge = MainMenu::Instance().button("AdditionPyramidMode")->need("badge_animation");
    Storage::set("isAdditionPyramidModeOpen", 0);
    AssetDeliveryController::OnFetchingChanged.raise(); // the hub looks again
    EXPECT_TRUE(badge.isShown());
    tap();
    pass(3);
    EXPECT_EQ(top(), Pyramid);
    EXPECT_FALSE(MainMenu::Instance().isActive());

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
    EXPECT_FALSE(badge.isShown());
    AssetDeliveryController::OnFetchingChanged.raise();
    EXPECT_FALSE(badge.isShown());
    touch();
    EXPECT_EQ(top(), "AdditionPuzzle");
}

TEST_F(PackGame, AFarOneComesUnaskedAndMayTakeLong) {
    const auto fetched = [] { return std::ranges::count(Device::record(), "fetch mode_wordproblem"); };
    const auto before = fetched();
    begin({{"packs", "remote"}, {"network", "on"}, {"delivery", "30"}});
    EXPECT_EQ(mark(), "ring");
    tap();
    pass(22);
    EXPECT_EQ(mark(), "ring");
    pass(3);
    EXPECT_EQ(mark(), "");
    EXPECT_EQ(top(), "MainScreen");
    EXPECT_EQ(fetched() - before, 1);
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
    EXPECT_EQ(GameUIController::Instance().chosen.GameModeType, "Medium");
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
