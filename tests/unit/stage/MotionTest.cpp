// Tweens, paths, machines and layouts put things where and when they say.
#include "OnStage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Layout.h"
#include "stage/widgets/Machine.h"

using namespace stage;

namespace {

using Motion = OnStage;

TEST_F(Motion, EasesRunFromNothingToAll) {
    for (int ease = 0; ease <= int(Ease::OutExpo); ++ease) {
        EXPECT_NEAR(eased(Ease(ease), 0), 0, 1e-3) << ease;
        EXPECT_NEAR(eased(Ease(ease), 1), 1, 1e-3) << ease;
    }
    const std::pair<const char*, float> afterQuarter[] = {
        {"in-quint", 0.00098f}, {"out-quart", 0.68359f}, {"in-out-quart", 0.03125f}, {"in-bounce", 0.02734f}};
    for (const auto& [name, value] : afterQuarter) EXPECT_NEAR(eased(easeNamed(name), 0.25f), value, 1e-4) << name;
}

TEST_F(Motion, SpeedCountsFromWhereTheTweenStarts) {
    int starts = 0;
    const Tween tween = moveXTo(root, 300, 0).atSpeed(100).ease(Ease::Linear).delay(1).onStart([&] { ++starts; });
    pass(0.5f);
    root.setAnchored({100, 0});
    EXPECT_EQ(starts, 0);
    pass(1.5f);
    EXPECT_NEAR(root.anchored().x, 200, 0.1);
    pass(1);
    EXPECT_FALSE(tween.runs());
    EXPECT_EQ(starts, 1);
}

TEST_F(Motion, RidersKeepTheirSpeedAndLeanWithTheSlope) {
    Node &straight = root.addChild("straight"), &curved = root.addChild("curved");
    moveAlong(straight, {{0, 0}, {100, 0}, {100, -300}}, 4, {.straight = true, .turns = true}).ease(Ease::Linear);
    moveAlong(curved, {{100, 0}, {100, -300}}, 0).atSpeed(60).ease(Ease::Linear);
    float nearest = 1000;
    for (int i = 1; i <= 180; ++i) {
        const Vec2 before = curved.anchored();
        frames(1);
        ASSERT_NEAR(distance(before, curved.anchored()), 1, 0.05);
        nearest = std::min(nearest, distance(curved.anchored(), {100, 0}));
        if (i == 30) {
            EXPECT_EQ(straight.turn(), 0);
        }
    }
    EXPECT_LT(nearest, 1);
    EXPECT_LT(distance(straight.anchored(), {100, -200}), 0.1);
    pass(5);
    EXPECT_NEAR(straight.turn(), -90, 0.01) << "it stays as it arrived";
    EXPECT_EQ(curved.anchored(), (Vec2{100, -300}));
}

TEST_F(Motion, MachinesPlayFromATimeAndTellEachChange) {
    Machine& machine = *spawn("Templates/Stage/Blusher", root)->get<Machine>();
    std::string told;
    machine.entered.subscribe(machine, [&](const std::string& state) { told += "+" + state; });
    machine.left.subscribe(machine, [&](const std::string& state) { told += "-" + state; });
    machine.notice.subscribe(machine, [&](const std::string& name) { told += " " + name + " "; });
    machine.play("Blush", 0.5f);
    EXPECT_EQ(machine.length(), 2);
    EXPECT_EQ(machine.node().pose().tint, (Color{1, 0.5f, 0.5f}));
    pass(1.8f);
    EXPECT_EQ(told, "-Idle+Blush Late -Blush+Idle");
    EXPECT_EQ(machine.node().pose().tint, Color{});
}

TEST_F(Motion, RowsRunBackwardsAndListsGrowWithTheirContent) {
    Arrangement& list = root.add<Arrangement>();
    list.columns = 1;
    list.fitsHeight = true;
    list.gap = {0, 10};
    list.inset = {.top = 30, .bottom = 6};
    root.addChild("heading").setSize({100, 40});
    Node& row = root.addChild("row");
    Arrangement& inner = row.add<Arrangement>();
    inner.reversed = inner.fitsWidth = inner.fitsHeight = true;
    inner.inset.left = 8;
    row.addChild("first").setSize({20, 20});
    row.addChild("second").setSize({60, 50});
    frames(1);
    EXPECT_EQ(root.size(), (Vec2{100, 30 + 40 + 10 + 50 + 6}));
    EXPECT_EQ(row.size(), (Vec2{88, 50}));
    EXPECT_EQ(row.child(0).position(), (Vec2{34, -37}));
    EXPECT_EQ(row.child(1).position(), (Vec2{-6, -37}));
}

} // namespace
