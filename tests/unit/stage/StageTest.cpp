// The rules of life, time and events that every screen relies on.
#include <gtest/gtest.h>

#include "OnStage.h"
#include "stage/base/Log.h"
#include "stage/device/Device.h"
#include "stage/scene/OneFinger.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/scene/World.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"
#include "unit/Logged.h"

using namespace stage;

namespace {

std::vector<std::string> steps;
std::string told() {
    std::string all;
    for (const std::string& step : std::exchange(steps, {})) all += (all.empty() ? "" : " ") + step;
    return all;
}

// Notes every step of its life.
class Witness : public Component {
public:
    explicit Witness(std::string name = "w") : name(std::move(name)) {}
    void created() override { steps.push_back(name + ".created"); }
    void activated() override { steps.push_back(name + ".activated"); }
    void started() override { steps.push_back(name + ".started"); }
    void frame() override { steps.push_back(name + ".frame"); }
    void deactivated() override { steps.push_back(name + ".deactivated"); }
    void destroyed() override { steps.push_back(name + ".destroyed"); }
    std::string name;
};

class StageTest : public OnStage {
protected:
    void SetUp() override { steps.clear(); }
};

TEST_F(StageTest, ComponentsLiveInOneOrder) {
    Node& node = root.addChild("hidden");
    node.setActive(false);
    Witness& witness = node.add<Witness>();
    frames(2);
    EXPECT_EQ(told(), "") << "nothing happens before the node is first shown";

    witness.setOn(false);
    node.setActive(true);
    frames(1);
    EXPECT_EQ(told(), "w.created") << "a component that is off is created with its node";
    witness.setOn(true);
    EXPECT_EQ(told(), "w.activated") << "started waits until the code that switched it on is done";
    frames(1);
    EXPECT_EQ(told(), "w.started w.frame");
    node.setActive(false);
    node.setActive(true);
    frames(1);
    EXPECT_EQ(told(), "w.deactivated w.activated w.frame");
    node.destroy();
    EXPECT_EQ(told(), "w.deactivated w.destroyed");
}

TEST_F(StageTest, MovingBetweenShownParentsChangesNothingButThePlace) {
    Node &left = root.addChild("left"), &right = root.addChild("right");
    left.setAnchored({-100, 20});
    left.setTurn(30);
    right.setScale(2);
    Node& node = left.addChild("moved");
    node.add<Witness>();
    frames(1);
    told();
    const Vec2 before = node.position();
    node.setPose({.scale = {1.2f, 1.2f}});
    node.setScale({-1, 1});
    const Rect area = node.canvasRect();
    node.setParent(right);
    EXPECT_LT(distance(before, node.position()), 0.01f);
    EXPECT_NEAR(area.w, node.canvasRect().w, 0.01f);
    EXPECT_NEAR(node.turn(), 30, 0.01f);
    EXPECT_NEAR(node.scale().x, -0.5f, 0.001f) << "a mirrored node does not stand on its head";
    node.setParent(right, Node::Keep::LocalPlace);
    EXPECT_EQ(told(), "");
}

// A borrowed figure goes home while the screen that borrowed it ends.
class Borrower : public Component {
public:
    Ref<Node> figure, home;
    void deactivated() override {
        if (figure) figure->setParent(*home);
    }
};

TEST_F(StageTest, WhatIsMovedOutOfAnEndingScreenLivesOn) {
    Node& screen = root.addChild("screen");
    Node& figure = screen.addChild("figure");
    Node& stays = screen.addChild("stays");
    figure.add<Witness>("figure");
    const Ref<Node> gone = stays, saved = figure;
    Borrower& borrower = screen.add<Borrower>();
    borrower.figure = figure;
    borrower.home = root;
    frames(1);
    screen.destroy();
    EXPECT_FALSE(gone);
    ASSERT_TRUE(saved);
    frames(1);
    EXPECT_TRUE(saved->isShown());
    EXPECT_EQ(saved->parent(), &root);
    EXPECT_THROW(gone->name(), Absent);
}

Routine steady(std::string name) {
    steps.push_back(name + ":0");
    co_await seconds(0.5f);
    steps.push_back(name + ":1");
}
Routine nested() {
    co_await steady("inner");
    co_await nextFrame();
    steps.push_back("outer");
}

TEST_F(StageTest, RoutinesEndWithTheirOwnerAndCallsDoNot) {
    Witness& owner = root.addChild("owner").add<Witness>();
    Node& node = owner.node();
    frames(1);
    told();
    owner.setOn(true);
    owner.start("a", steady("a"));
    EXPECT_EQ(steps.back(), "a:0") << "it runs at once up to its first wait";
    bool called = false, moved = false;
    owner.call("later", 0.5f, [&] { called = true; });
    scaleTo(node, 2, 0.5f).then([&] { moved = true; });
    node.setActive(false);
    EXPECT_FALSE(owner.start(steady("refused")).runs()) << "none starts on an inactive component";
    told();
    node.setActive(true);
    pass(0.6f);
    EXPECT_EQ(told().find("a:1"), std::string::npos) << "hiding ended it, showing does not bring it back";
    EXPECT_TRUE(called && moved);

    owner.start("n", nested());
    pass(0.6f);
    EXPECT_NE(told().find("outer"), std::string::npos);
    owner.start("n", steady("n"));
    owner.start("n", steady("n"));
    owner.stop("n");
    pass(0.6f);
    EXPECT_EQ(told().find("n:1"), std::string::npos);

    owner.call("later", 0.5f, [&] { FAIL() << "a call outlived its component"; });
    node.destroy();
    pass(0.6f);
}

TEST_F(StageTest, OfTwoTweensTheLaterSetsTheValueAndBothComplete) {
    Node& node = root.addChild("node");
    int completed = 0;
    moveXTo(node, 100, 1).then([&] { ++completed; });
    pass(0.2f);
    moveXTo(node, -50, 0.4f).then([&] { ++completed; });
    moveYTo(node, 10, 0.1f);
    pass(0.4f);
    EXPECT_FLOAT_EQ(node.anchored().x, -50);
    EXPECT_FLOAT_EQ(node.anchored().y, 10);
    EXPECT_EQ(completed, 1);
    pass(0.5f);
    EXPECT_FLOAT_EQ(node.anchored().x, 100);
    EXPECT_EQ(completed, 2);
    bool ended = false;
    Tween tween = fadeTo(node, 0, 1).then([&] { ended = true; });
    tween.stop();
    pass(1.1f);
    EXPECT_FALSE(ended);

    // Punches and shakes leave nothing behind, whatever else moves or stops them.
    punchScale(node, {0.2f, 0.2f}, 0.3f);
    shakeMove(node, {30, 30}, 0.4f);
    moveTo(node, {50, 0}, 0.2f);
    pass(0.1f);
    shakeMove(node, {30, 30}, 0.4f);
    Tween punch = punchTurn(node, 40, 5);
    pass(0.1f);
    EXPECT_GT(distance(node.position(), node.anchored()), 0.1f);
    punch.stop();
    pass(0.5f);
    EXPECT_LT(distance(node.position(), {50, 0}), 0.01f);
    EXPECT_NEAR(node.toCanvas().a, 1, 1e-4f);
}

TEST_F(StageTest, ListenersAreToldInOrderAndChangesCountFromTheNextCall) {
    Event<int> event;
    Witness &first = root.addChild("first").add<Witness>("first"),
            &second = root.addChild("second").add<Witness>("second");
    Witness& third = root.addChild("third").add<Witness>("third");
    told();
    event.subscribe(first, [&](int n) {
        steps.push_back("first" + std::to_string(n));
        event.unsubscribe(second);
        third.node().destroy();
        if (n == 1) event.subscribe(first, [&](int m) { steps.push_back("new" + std::to_string(m)); });
    });
    event.subscribe(second, [&](int n) { steps.push_back("second" + std::to_string(n)); });
    event.subscribe(third, [&](int) { steps.push_back("destroyed listeners are skipped"); });
    event.raise(1);
    EXPECT_EQ(told(), "first1 third.deactivated third.destroyed second1");
    event.raise(2);
    EXPECT_EQ(told(), "first2 new2");
}

// Subscribes in `activated`, as screens do.
class Listener : public Component {
public:
    Event<>* event = nullptr;
    int heard = 0;
    void activated() override {
        if (event) event->subscribe(*this, [this] { ++heard; });
    }
};

TEST_F(StageTest, SubscriptionsOfActivatedEndWithTheActivation) {
    Event<> event;
    Node& node = root.addChild("node");
    node.setActive(false);
    Listener& listener = node.add<Listener>();
    listener.event = &event;
    node.setActive(true);
    event.raise();
    node.setActive(false);
    event.raise();
    node.setActive(true);
    event.raise();
    EXPECT_EQ(listener.heard, 2);
}

class Gesture : public Component {
public:
    Gesture() { catchesTouches = true; }
    void onEnter(const Pointer&) override { steps.push_back("enter"); }
    void onDown(const Pointer&) override { steps.push_back("down"); }
    void onBeginDrag(const Pointer&) override { steps.push_back("begin"); }
    void onDrag(const Pointer&) override { steps.push_back("drag"); }
    void onUp(const Pointer&) override { steps.push_back("up"); }
    void onClick(const Pointer&) override { steps.push_back("click"); }
    void onEndDrag(const Pointer&) override { steps.push_back("end"); }
    void onExit(const Pointer&) override { steps.push_back("exit"); }
};
class Target : public Component {
public:
    Target() { catchesTouches = true; }
    void onDrop(const Pointer& pointer) override { steps.push_back("drop of " + pointer.dragged->name()); }
};

TEST_F(StageTest, OrdersCountWithinWhatTheySitIn) {
    const auto add = [](Node& parent, const char* name, Layer layer, int order) -> Node& {
        Node& node = parent.addChild(name);
        node.add<Witness>();
        node.ownOrder = true;
        node.layer = layer;
        node.order = order;
        return node;
    };
    Node& popup = add(root, "popup", Layer::UI, 100);
    add(popup, "badge", Layer::Default, 5);
    add(popup, "glow", Layer::Default, -1);
    Node& game = root.addChild("game");
    game.add<Witness>();
    add(game, "figure", Layer::Default, 5);
    add(root, "toast", Layer::UI, 9000);
    std::string painted;
    for (const auto& one : world().paintOrder()) painted += one.node->name() + " ";
    EXPECT_EQ(painted, "Canvas Test game figure glow popup badge toast ");
}

TEST_F(StageTest, GesturesArriveInOneOrderEvenWhenTheGateCloses) {
    Node &target = root.addChild("target"), &piece = root.addChild("piece");
    target.setAnchored({200, 0});
    target.add<Target>();
    piece.add<Gesture>();
    piece.addChild("picture on it").add<TouchArea>();
    Input& input = world().input;
    input.press(0, {0, 0});
    input.release(0); // both before the next frame
    frames(3);
    EXPECT_EQ(told(), "enter down up click exit");

    input.press(0, {0, 0});
    frames(1);
    EXPECT_EQ(input.touches().at(0).phase, Touch::Phase::Began);
    input.move(0, {200, 0});
    frames(1);
    input.eventsOn = false;
    input.release(0);
    frames(1);
    EXPECT_EQ(told(), "enter down begin drag up drop of piece end exit");

    const auto tap = [&] {
        input.press(0, {0, 0});
        input.release(0);
        frames(3);
        return told();
    };
    EXPECT_EQ(tap(), "") << "all events are off";
    input.alwaysHears = piece;
    EXPECT_EQ(tap(), "enter down up click exit");
    input.eventsOn = true;
}

// Two thumbs that take turns: only one counts at a time, and none is lost.
TEST_F(StageTest, WithOneFingerTheNextOneCountsAsSoonAsTheFirstIsLifted) {
    root.add<Gesture>();
    root.addChild("picture on it").add<TouchArea>();
    const OneFinger asked;
    Input& input = world().input;
    input.press(0, {0, 0});
    frames(1);
    input.press(1, {0, 0}); // too early
    input.release(1);
    input.release(0);
    input.press(1, {0, 0});
    frames(1);
    EXPECT_EQ(input.fingers().size(), 1u);
    input.release(1);
    frames(3);
    EXPECT_EQ(told(), "enter down up click exit enter down up click exit");
}

TEST_F(StageTest, ButtonsThatArePressedAgainStayDown) {
    Node& node = root.addChild("button");
    node.add<Button>();
    node.add<TouchArea>();
    Input& input = world().input;
    for (int time = 0; time < 2; ++time) {
        input.press(0, {0, 0});
        frames(3);
        if (time == 0) input.release(0);
        frames(3);
    }
    pass(0.5f);
    EXPECT_LT(node.pose().scale.x, 1);
    input.release(0);
    pass(0.5f);
    EXPECT_EQ(node.pose(), Node::Pose());
}

TEST_F(StageTest, RowsAndListsPlaceTheirChildren) {
    Node& view = root.addChild("view");
    view.setSize({100, 100});
    Node& content = view.addChild("Content");
    content.setSize({100, 300});
    Arrangement& rows = content.add<Arrangement>();
    rows.columns = 2;
    rows.cell = {40, 40};
    rows.gap = {10, 10};
    for (int i = 0; i < 3; ++i) content.addChild("child");
    ScrollView& list = view.add<ScrollView>();
    float seen = -1;
    list.changed.subscribe(list, [&](Vec2 at) { seen = at.y; });
    frames(1);
    EXPECT_EQ(content.child(0).local().x, content.child(1).local().x - 50);
    EXPECT_EQ(content.child(2).local().y, content.child(0).local().y - 50);
    EXPECT_EQ(list.position(), (Vec2{0, 1})) << "the top";
    world().input.press(0, {0, -40});
    frames(1);
    world().input.move(0, {0, 60});
    frames(1);
    EXPECT_FLOAT_EQ(seen, 0.5f);
    pass(0.5f);
    world().input.release(0);
    pass(3);
    EXPECT_FLOAT_EQ(seen, 0.5f) << "a finger that rested before it let go leaves the list where it is";
    world().input.press(0, {0, 0});
    frames(1);
    world().input.move(0, {0, -20});
    frames(1);
    world().input.release(0);
    pass(3);
    EXPECT_GT(seen, 0.65f) << "otherwise it runs on";
    list.setPosition({0, 0});
    EXPECT_FLOAT_EQ(content.anchored().y, 200);
}

TEST_F(StageTest, UsingWhatIsGoneEndsOneStepAndNotTheApp) {
    Witness& witness = root.addChild("witness").add<Witness>();
    const Ref<Node> gone = root.addChild("gone");
    gone->destroy();
    witness.call("uses it", 0, [&] { gone->setTurn(1); });
    valueTo(root, 0, 1, 1, [&](float turn) { gone->setTurn(turn); });
    bool next = false;
    witness.call("goes on", 0, [&] { next = true; });
    frames(2);
    EXPECT_TRUE(logged({R"(Test/witness": uses it ended early)", R"(Test": a tween ended early)"}));
    EXPECT_TRUE(next);
}

TEST_F(StageTest, AComponentThatCouldNotBeMadeIsLeftOut) {
    struct HalfMade : Witness {
        void created() override { node().need("board"); }
    };
    root.add<HalfMade>();
    frames(2);
    EXPECT_TRUE(logged({R"(created ended early: there is no "Canvas/Test/board")"}));
    EXPECT_EQ(told(), "");
}

TEST_F(StageTest, WhatIsNeededAndMissingIsNamedByItsPath) {
    Witness& witness = root.addChild("board").addChild("piece").add<Witness>();
    EXPECT_EQ(&root.need<Witness>("board/piece"), &witness);
    witness.call("one", 0, [&] { root.need("board/peace"); });
    witness.call("two", 0, [&] { root.need<Witness>("board"); });
    frames(2);
    EXPECT_TRUE(logged({R"(there is no "Canvas/Test/board/peace")", R"("Canvas/Test/board" has no )"}));
}

TEST_F(StageTest, AComponentNameThatIsTakenIsToldWithBothPlaces) {
    const std::string here = "StageTest.cpp:" + std::to_string(__LINE__ + 1);
    const ComponentType<Witness> second{"Machine"};
    EXPECT_TRUE(logged({here + R"(: there is a component "Machine" already)"}));
    EXPECT_NE(lastLog().find("Machine.cpp:"), std::string::npos);
}

TEST_F(StageTest, AnAnswerIsOnlyForAnOwnerThatIsStillThere) {
    Device::stayInside();
    Witness &staying = root.addChild("staying").add<Witness>(), &leaving = root.addChild("leaving").add<Witness>();
    std::string answered;
    Device::request(leaving, "https://example.org/a", {}, [&](Device::Answer) { answered += "a"; });
    Device::request(staying, "https://example.org/b", {}, [&](Device::Answer) { root.need("form"); });
    Device::request(staying, "https://example.org/c", {}, [&](Device::Answer) { answered += "c"; });
    leaving.node().destroy();
    frames(1);
    EXPECT_EQ(answered, "c");
    EXPECT_TRUE(logged({"example.org/b ended early"}));
}

} // namespace
