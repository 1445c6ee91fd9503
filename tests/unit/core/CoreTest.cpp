// How screens open and close, when input rests, and when a reward comes.
#include <gtest/gtest.h>

#include "Aids.h"
#include "base/InputController.h"
#include "core/display/CanvasAutoScalar.h"
#include "core/display/ResolutionDetector.h"
#include "core/game/Draggable.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/ScreenManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/spare/Rabbit_Episod.h"
#include "data/ConstantData.h"
#include "scenes/SmallGame.h"
#include "stage/device/Resources.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Layout.h"
#include "unit/Logged.h"

using namespace abacoro;

namespace {

class CoreTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        ASSERT_TRUE(Resources::open());
        ASSERT_TRUE(Resources::openPack("tests", Resources::folder() + "/../tests"));
    }
    void SetUp() override {
        root = spawn("Templates/Scenes/CoreScene", world().canvas());
        ASSERT_TRUE(root);
        pass(0.1f);
    }
    void TearDown() override { root->destroy(); }

    static std::string top() { return StackManager::Instance().GetPeekScreenName(); }
    static void back() {
        world().input.keyDown("Back");
        world().input.keyUp("Back");
        pass(0.05f);
    }
    static void drag(Vec2 from, Vec2 to) {
        world().input.press(0, from);
        for (int i = 1; i <= 10; ++i) {
            world().input.move(0, mix(from, to, float(i) / 10));
            pass(0.02f);
        }
        world().input.release(0);
        pass(0.05f);
    }

    // The small game, until its Next button stands.
    static void solve() {
        drag(world().find("Piece_3")->position(), world().find("Target")->position());
        pass(1.5f);
    }

    Ref<Node> root;
};

TEST_F(CoreTest, WhatOneScreenDrawsChangesNoOther) {
    StackManager& screens = StackManager::Instance();
    // What a game draws when it opens and when it is in front again, twice over.
    const auto play = [&](unsigned seed, int drawnElsewhere) {
        world().seed(seed);
        std::vector<unsigned long> drawn;
        for (int time = 0; time < 2; ++time) {
            world().chance.discard(drawnElsewhere);
            screens.SpawnUIScreen("SmallGame");
            drawn.push_back(world().chance());
            screens.PushScreen(&root->addChild("Popup"));
            world().chance.discard(drawnElsewhere);
            screens.closeTop();
            drawn.push_back(world().chance());
            screens.closeTop();
        }
        return drawn;
    };
    const auto usual = play(1, 0);
    EXPECT_EQ(play(1, 3), usual);
    EXPECT_NE(play(2, 0), usual);
    EXPECT_EQ(std::set(usual.begin(), usual.end()).size(), usual.size());
}

TEST_F(CoreTest, TheNewestBlockDecidesWhenInputOpens) {
    EXPECT_TRUE(InputController::canInput());
    InputController::DisableInputForDelay(4);
    pass(0.1f);
    InputController::DisableInputForDelay(0.5f);
    pass(0.4f);
    EXPECT_FALSE(InputController::canInput());
    pass(0.15f);
    EXPECT_TRUE(InputController::canInput());

    world().clock.scale = 0; // the gate counts real time
    InputController::DisableInputForDelay(1);
    pass(1.1f);
    world().clock.scale = 1;
    EXPECT_TRUE(InputController::canInput());
}

TEST_F(CoreTest, ABlockWithoutLimitEndsWithWhoAskedForIt) {
    DropZone& owner = root->addChild("owner").add<DropZone>();
    InputController::DisableInput(owner);
    pass(5);
    EXPECT_FALSE(InputController::canInput());
    owner.node().destroy();
    pass(0.1f);
    EXPECT_TRUE(InputController::canInput());
    EXPECT_TRUE(world().input.eventsOn);
}

TEST_F(CoreTest, AButtonActsOnceHoweverOftenItIsTapped) {
    Node &button = root->addChild("button"), &other = root->addChild("other");
    int opened = 0;
    for (int tap = 0; tap < 5; ++tap) {
        // The gate is open again before the button has acted.
        GameUIController::Instance().press(button, 0.1f, [&] { ++opened; });
        pass(0.12f);
        GameUIController::Instance().press(other, 0.1f, [&] { ++opened; });
    }
    pass(1);
    EXPECT_EQ(opened, 1);
    EXPECT_TRUE(GameUIController::Instance().press(button, 0.1f, [&] { ++opened; })) << "and then again";
}

TEST_F(CoreTest, AGameIsLeftAtTheSecondPressOfTheBackKey) {
    std::vector<std::string> announced;
    StackManager::OnScreenStatusUpdatedEvent.subscribe(
        StackManager::Instance(), [&](bool, const std::string& screen) { announced.push_back(screen); });
    Ref<Node> game = StackManager::Instance().SpawnUIScreen("SmallGame");
    EXPECT_EQ(announced, (std::vector<std::string>{"SmallGame", "SmallGame"}));
    EXPECT_FALSE(GameUIController::Instance().MainMenu->isShown());
    pass(0.1f);

    back();
    EXPECT_TRUE(world().find("ExitToast"));
    pass(2.1f);
    EXPECT_FALSE(world().find("ExitToast"));
    back();
    EXPECT_EQ(top(), "SmallGame") << "the toast had gone: this was a first press again";
    back();
    EXPECT_EQ(top(), "SmallGame");
    pass(1);
    EXPECT_EQ(top(), "MainScreen");
    EXPECT_FALSE(game);
    EXPECT_TRUE(GameUIController::Instance().MainMenu->isShown());
    EXPECT_TRUE(StackManager::Instance().isBackFromGamePlay);
}

TEST_F(CoreTest, TheSliderLeavesAGameOnlyFromItsEnd) {
    StackManager::Instance().SpawnUIScreen("SmallGame");
    pass(0.1f);
    const Node& handle = *world().find("Handle");
    const Vec2 grip = handle.position();
    drag(grip, grip + Vec2{200, 0});
    EXPECT_EQ(handle.position(), grip) << "let go too early, it is back at its start";
    EXPECT_FALSE(GamePlayCloseHandling::existing()->iSCloseUIActive());
    drag(grip, grip + Vec2{400, 0});
    pass(1);
    EXPECT_EQ(top(), "MainScreen");
}

TEST_F(CoreTest, QuickTapsOnTheSliderDoNotFlash) {
    StackManager::Instance().SpawnUIScreen("SmallGame");
    pass(0.1f);
    const GamePlayCloseHandling& frame = *GamePlayCloseHandling::existing();
    const Node &veil = frame.node().need("BlackBackGround"), &track = frame.node().need("Slider/Background");
    const Vec2 grip = world().find("Handle")->position();
    for (int tap = 0; tap < 10; ++tap) {
        world().input.press(0, grip);
        pass(0.1f);
        EXPECT_TRUE(frame.iSCloseUIActive());
        EXPECT_LT(std::max(veil.opacity(), track.opacity()), 0.1f) << tap;
        world().input.release(0);
        pass(0.1f);
        EXPECT_FALSE(frame.iSCloseUIActive());
    }
    world().input.press(0, grip);
    pass(1);
    EXPECT_EQ(veil.opacity(), 1) << "under a finger that stays, the game is dark";
    world().input.release(0);
}

TEST_F(CoreTest, PiecesStayOnTheirTargetAndGoHomeFromOthers) {
    spawn("Templates/Scenes/DragAndDrop", *root);
    pass(0.1f);
    const Ref<Node> target = world().find("Target"), right = world().find("Piece_3"), wrong = world().find("Piece_4");
    const Vec2 home = wrong->position();
    drag(home, target->position());
    EXPECT_EQ(wrong->position(), home);
    EXPECT_EQ(wrong->opacity(), 1);
    EXPECT_FALSE(target->get<DropZone>()->isMatched);
    EXPECT_FALSE(world().find("Piece_4_1")) << "the copy that was held has gone";

    drag(right->position(), target->position() + Vec2{20, 0});
    EXPECT_TRUE(target->get<DropZone>()->isMatched);
    EXPECT_LT(distance(right->position(), target->position()), 40);
    EXPECT_FALSE(GamePlayCloseHandling::isDragObject);
    EXPECT_TRUE(target->get<DropZone>()->isMatched);
}

TEST_F(CoreTest, APieceStaysWithTheFingerThatTookIt) {
    spawn("Templates/Scenes/DragAndDrop", *root);
    pass(0.1f);
    const Ref<Node> piece = world().find("Piece_4");
    const Vec2 home = piece->position();
    world().input.press(0, home);
    pass(0.1f);
    world().input.move(0, home + Vec2{-100, 200});
    pass(0.1f);
    world().input.press(1, home); // the rest of the hand
    pass(0.1f);
    world().input.release(1);
    pass(0.1f);
    EXPECT_TRUE(world().find("Piece_4_1"));
    world().input.release(0);
    pass(0.1f);
    EXPECT_FALSE(world().find("Piece_4_1"));
    EXPECT_EQ(piece->opacity(), 1);
}

TEST_F(CoreTest, AHeldPieceLeavesItsRow) {
    Node& row = root->addChild("row");
    row.setSize({400, 100});
    row.clips = true;
    row.add<Arrangement>();
    for (const char* name : {"left", "right"}) {
        Node& piece = row.addChild(name);
        piece.add<TouchArea>();
        piece.add<Draggable>();
    }
    pass(0.1f);
    const Vec2 home = row.child(1).position(), away{-100, 200};
    world().input.press(0, row.child(0).position());
    pass(0.1f);
    world().input.move(0, away);
    pass(0.1f);
    const Node* held = world().find("left_1");
    ASSERT_TRUE(held);
    EXPECT_LT(distance(held->position(), away), 20);
    EXPECT_FALSE(held->isInside(row)) << "the list would cut it off";
    EXPECT_EQ(row.child(1).position(), home);
    row.child(0).copy(row).destroy();
    EXPECT_TRUE(world().find("left_1")) << "a copy of the piece does not hold it";
    world().input.release(0);
    pass(0.1f);
}

TEST_F(CoreTest, EveryThirdAskingBringsAReward) {
    ScreenManager& rewards = ScreenManager::Instance();
    std::vector<int> games;
    for (int game = 1; game <= 33; ++game)
        if (rewards.isNextScreenSpecialScreen()) games.push_back(game);
    EXPECT_EQ(games, (std::vector<int>{2, 5, 8, 11, 14, 17, 20, 23, 26, 30, 33}));
}

TEST_F(CoreTest, AGameGoesOnWithOrWithoutAReward) {
    const Registered<RewardScreen> broken{{.name = "broken", .path = "Templates/there is none"}};
    const Registered<RewardScreen> reward{{.name = "reward", .path = "Templates/Scenery/GameplayBg"}};
    SmallGame& game = *StackManager::Instance().SpawnUIScreen("SmallGame")->get<SmallGame>();
    pass(0.5f);
    ScreenManager& rewards = ScreenManager::Instance();
    const auto solveTwo = [&](const char* drawn) {
        rewards.ScreenNamesforGame.assign(9, drawn);
        rewards.CompletionCount = 1;
        for (int i = 0; i < 2; ++i) {
            solve();
            Button& next = *world().find("NextButton")->get<Button>();
            next.press();
            next.press(); // counts once
            pass(4.1f);
        }
    };
    solveTwo("broken");
    EXPECT_TRUE(logged({"Templates/there is none.xml is missing"}));
    EXPECT_FALSE(rewards.checkPreiousScreen());
    EXPECT_EQ(game.rounds, 3) << "the next board follows at once";

    solveTwo("reward");
    ASSERT_TRUE(rewards.checkPreiousScreen());
    EXPECT_EQ(rewards.SpwnedScreenName->name(), "reward(Copy)");
    EXPECT_TRUE(rewards.SpwnedScreenName->isInside(game.node()));
    back();
    EXPECT_FALSE(world().find("ExitToast")) << "there is no way back from a reward";
    EXPECT_EQ(game.rounds, 4);
    pass(6);
    EXPECT_TRUE(rewards.checkPreiousScreen()) << "the timer of the solved round has ended with it";
    rewards.OnCloseButtonPressed();
    pass(4);
    EXPECT_EQ(game.rounds, 5);
    EXPECT_FALSE(rewards.checkPreiousScreen());
}

TEST_F(CoreTest, AGameGoesOnByItselfOnce) {
    SmallGame& game = *StackManager::Instance().SpawnUIScreen("SmallGame")->get<SmallGame>();
    pass(0.5f);
    solve();
    pass(4);
    EXPECT_TRUE(world().find("NextButton"));
    pass(20);
    EXPECT_FALSE(world().find("NextButton"));
    EXPECT_EQ(game.rounds, 2);
}

TEST_F(CoreTest, TovikComesHomeFromAScreenThatGoes) {
    Node& figure = tovik().node();
    const Node* home = figure.parent();
    const Vec2 usual = figure.anchored();
    Node& screen = root->addChild("screen");
    tovik().lendTo(screen, {-240, 40}, 22);
    EXPECT_TRUE(figure.isInside(screen) && figure.isShown());
    EXPECT_FLOAT_EQ(figure.scale().x, 0.88f);
    tovik().SideStepOutCC();
    screen.destroy();
    pass(1);
    ASSERT_TRUE(LionFigure_GamePlay::existing());
    EXPECT_EQ(figure.parent(), home);
    EXPECT_EQ(figure.anchored(), usual);
    EXPECT_EQ(figure.scale().x, 1);
    EXPECT_FALSE(figure.isShown());
}

TEST_F(CoreTest, AnEffectThatIsOverIsUsedAgain) {
    ParticleSpawner& pool = ParticleSpawner::Instance();
    const Ref<Node> first = pool.Spawn("PracticeBoard/font_back_effect_Practice", *root);
    pass(5);
    EXPECT_EQ(pool.Spawn("PracticeBoard/font_back_effect_Practice", *root), first.get());
}

TEST_F(CoreTest, AnEffectWithATimeLeavesItsParentAndGoesBackToThePool) {
    ParticleSpawner& pool = ParticleSpawner::Instance();
    const Ref<Node> effect = pool.Spawn("Timed", *root);
    ASSERT_TRUE(effect);
    pass(1.5f);
    EXPECT_TRUE(effect->isShown());
    EXPECT_EQ(effect->parent(), &pool.node());
    pass(0.7f);
    EXPECT_FALSE(effect->isShown());
    EXPECT_EQ(pool.Spawn("Timed", *root), effect.get());
}

TEST_F(CoreTest, TheSmallRabbitStaysUntilARightMatch) {
    Node* corner = spawn("Templates/GamePlay/Rabbit_Episod", *root);
    ASSERT_TRUE(corner);
    corner->need<Rabbit_Episod>().RabbitEntry(1);
    pass(0.5f);
    EXPECT_FALSE(corner->need("Rabbit").isShown());
    pass(10);
    EXPECT_TRUE(corner->need("Rabbit").isShown());
    corner->need<Rabbit_Episod>().OnRightMatch();
    pass(5);
    EXPECT_FALSE(corner->need("Rabbit").isShown());
}

TEST_F(CoreTest, TovikGoesOnByHimself) {
    using Tovik = LionFigure_GamePlay;
    const std::string dance = "Word_Problem/Correct/Tk_N_Dance_Closed Hands";
    const auto act = [](Tovik& tovik) { tovik.start(tovik.LionTransation()); };
    const struct {
        const char* what;
        std::function<void(Tovik&)> happens;
        std::vector<std::string> follows;
    } rows[] = {
        {"he waits",
         [](Tovik& tovik) { tovik.Idle(); },
         {"Idle", "Idle", "Idle", "Idle_EB", "Idle_New", "Showing_Alphabets", "Idle"}},
        {"the child drags something",
         [](Tovik& tovik) {
             tovik.Idle();
             tovik.isObjectiveMove = true;
         },
         {"Idle", "Idle", "Idle", "Idle_EB", "Idle", "Idle"}},
        {"a wrong answer", &Tovik::WrongAnimationCall, {"Saying_No", "Idle"}},
        {"another", &Tovik::WrongAnimationCall, {"Saying_No_1", "Idle"}},
        {"a right one", [](Tovik& tovik) { tovik.MotivateAnimation(1); }, {"Clapping", "Idle"}},
        {"and the next", [](Tovik& tovik) { tovik.MotivateAnimation(2); }, {"Dance_Step", "Idle"}},
        {"a solved task", &Tovik::HappyJump, {"Happy_Jumping", "Idle", "Idle", "Idle_EB", "Idle"}},
        {"the party after it",
         &Tovik::LionWhistle,
         {"Blowing_Whistle", "Dance_Pose", "Dance_Loop", "Dance_Loop", "Dance_Loop", "Dance_Loop_EB", "Dance_Loop"}},
        {"a sticker",
         &Tovik::StickerCollect,
         {"Clapping", "Dance_Pose", "Dance_Loop", "Dance_Loop", "Dance_Loop", "Dance_Loop_EB", "Dance_Loop"}},
        {"a solved story",
         &Tovik::DanceAnimationCall_WordProblem,
         {dance + "_P", dance, dance, dance, dance, dance, dance, dance, dance, dance, dance + "_R", "Idle"}},
        {"the next task", act, {"Fan_On_Head_All", "Idle"}},
        {"one more", act, {"Running_Animation", "Idle"}},
        {"a third", act, {"Skateboard_1", "Skateboard_2", "Skateboard_2", "Skateboard_3", "Idle"}},
        {"and so on", act, {"Fan_On_Head_All", "Idle"}},
    };
    Tovik& tovik = Tovik::Instance();
    tovik.standBesideBoard();
    std::vector<std::string> seen;
    tovik.LionSkeletonPlayer->clipStarted.subscribe(tovik, [&](const std::string& clip) { seen.push_back(clip); });
    for (const auto& row : rows) {
        tovik.Idle();
        tovik.isObjectiveMove = false;
        seen.clear();
        row.happens(tovik);
        for (int patience = 0; seen.size() < row.follows.size() && patience < 90 * 60; ++patience)
            world().step(1 / 60.f);
        EXPECT_EQ(seen, row.follows) << row.what;
    }
}

TEST_F(CoreTest, TovikWalksToATuneThatEndsWithTheWalk) {
    StackManager::Instance().PushScreen(&root->addChild("AdditionPyramidMode_GamePlay"));
    LionFigure_GamePlay& tovik = LionFigure_GamePlay::Instance();
    tovik.standBesideBoard();
    const auto walk = [&] {
        tovik.start(tovik.LionTransation());
        pass(4);
        EXPECT_TRUE(tovik.thisAudioSource->output.isPlaying());
    };
    walk();
    pass(3);
    EXPECT_FALSE(tovik.thisAudioSource->output.isPlaying());
    walk();
    tovik.WrongAnimationCall();
    EXPECT_FALSE(tovik.thisAudioSource->output.isPlaying()) << "the child has answered before he was there";
}

TEST_F(CoreTest, TheCanvasIsAsHighAsTheShapeAllows) {
    CanvasAutoScalar::Instance();
    const struct {
        Vec2 screen;
        float height;
    } rows[] = {{{1136, 640}, 640}, {{2000, 900}, 640}, {{1600, 1000}, 710}, {{1024, 768}, 852}, {{1000, 1000}, 850}};
    for (const auto& [screen, height] : rows) {
        world().setScreen(screen);
        EXPECT_NEAR(world().canvasSize().y, height, 0.1f) << screen.x << " x " << screen.y;
    }
    world().setScreen({1136, 640});
}

TEST_F(CoreTest, ScreensFallIntoEightClasses) {
    using enum ScreenType;
    const struct {
        float width, height;
        ScreenType alone, split;
    } rows[] = {{1000, 1000, BelowExtraTallFold6, BelowExtraTallFold6},
                {1100, 1000, ExtraTall, ExtraTallFold6},
                {1200, 1000, ExtraTall, ExtraTall},
                {1024, 768, ExtraTall, ExtraTall},
                {1350, 1000, ExtraTall, ExtraTall},
                {1500, 1000, Tall, Tall},
                {1600, 1000, NormalTall, NormalTall},
                {1650, 1000, NormalTall, NormalTall},
                {1920, 1080, Normal, Normal},
                {2000, 1000, Wide, Wide},
                {1950, 900, Wide, Wide},
                {2200, 1000, ExtraWide, ExtraWide},
                {2000, 900, ExtraWide, ExtraWide}};
    for (const auto& row : rows) {
        EXPECT_EQ(ResolutionDetector::classOf(row.width / row.height, false), row.alone) << row.width / row.height;
        EXPECT_EQ(ResolutionDetector::classOf(row.width / row.height, true), row.split) << row.width / row.height;
    }
}

TEST_F(CoreTest, SceneryLeavesNoGapOnAnyShape) {
    std::vector<const Node*> layers;
    for (const char* scenery : {"GameplayBg", "Meadow"}) {
        Node& made = *spawn(std::string("Templates/Scenery/") + scenery, *root);
        made.setActive(true);
        for (const char* layer : {"Sky", "SafeArea/HillsFar", "SafeArea/HillsNear", "Land/Meadow"})
            if (const Node* found = made.find(layer)) layers.push_back(found);
    }
    ASSERT_EQ(layers.size(), 5u);
    for (float ratio = 0.8f; ratio < 3.2f; ratio += 0.05f) {
        world().setScreen({1000 * ratio, 1000});
        pass(0.5f);
        const Vec2 edge = world().canvasSize() / 2;
        for (const Node* layer : layers) {
            const Rect area = layer->canvasRect();
            EXPECT_LE(area.x, -edge.x) << layer->path() << ratio;
            EXPECT_GE(area.x + area.w, edge.x) << layer->path() << ratio;
            EXPECT_LE(area.y, -edge.y) << layer->path() << ratio;
            EXPECT_TRUE(layer->name() != "Sky" || area.y + area.h >= edge.y) << ratio;
        }
    }
    world().setScreen({1136, 640});
}

TEST_F(CoreTest, PausedGamesGoOnWithOneTap) {
    ResolutionDetector& shape = ResolutionDetector::Instance();
    shape.CheckForPauseGame();
    shape.CheckForPauseGame();
    EXPECT_TRUE(shape.GamePauseEnable);
    pass(0.1f);
    world().input.press(0, {0, 0});
    world().input.release(0);
    pass(0.1f);
    EXPECT_FALSE(shape.GamePauseEnable);
    EXPECT_FALSE(world().find("GamePause"));
}

TEST_F(CoreTest, NumbersAndSignsHaveTheirClips) {
    const std::pair<const char*, const char*> rows[] = {
        {"0", "Zero"}, {"20", "Twenty"},        {"21", "twenty_one"}, {"40", "fourty"}, {"50", "fifty"}, {"51", ""},
        {"-1", ""},    {"is<", "is less than"}, {"-", "Minus"},       {"05", ""},       {"", ""}};
    for (const auto& [number, clip] : rows) EXPECT_EQ(ConstantData::GetNumberToStringName(number), clip) << number;
}

} // namespace
