#include "devaids/FigureCompare.h"
#include "devaids/SmallAids.h"
#include "stage/text/Text.h"
#include "unit/Logged.h"
#include "unit/stage/OnStage.h"

using namespace abacoro;
using namespace abacoro::devaids;

namespace {

class Aids : public OnStage {
protected:
    Figure* figure(const char* name) {
        Figure& made = root.addChild(name).add<Figure>();
        made.setFigure(name);
        return &made;
    }
    static bool has(const std::string& report, const std::string& lines) { return report.find(lines) != report.npos; }
};

TEST_F(Aids, TwoFiguresAreComparedByTheirNames) {
    FigureCompare& compare = root.add<FigureCompare>();
    compare.figureA = figure("Tovik");
    compare.figureB = figure("Mirel");
    compare.PrintMismatchedAnimations();
    EXPECT_TRUE(logged({"⚠ Animations in 'Mirel' but NOT in 'Tovik' ("}));
    EXPECT_EQ(compare.GetComparisonResult(), "No comparison has been performed yet.");
    const auto a = compare.GetAnimationsFromA(), b = compare.GetAnimationsFromB();
    for (const std::string& clip : compare.GetAnimationsMissingInB())
        EXPECT_TRUE(a.contains(clip) && !b.contains(clip)) << clip;
    for (const std::string& clip : compare.GetAnimationsMissingInA())
        EXPECT_TRUE(b.contains(clip) && !a.contains(clip)) << clip;

    compare.CompareFigures();
    EXPECT_TRUE(logged({"Figure A: Tovik\nFigure B: Mirel\n"}));
    const std::string report = compare.GetComparisonResult();
    EXPECT_TRUE(has(report, "):\n  - mane\n"));
    EXPECT_TRUE(has(report, "✓ All slots match!"));
    EXPECT_TRUE(has(report, "  - Idle (Duration: "));

    compare.logDetailedComparison = compare.compareBones = false;
    compare.figureB = compare.figureA;
    compare.CompareFigures();
    EXPECT_TRUE(logged({"----- SLOTS COMPARISON -----"}));
    for (const char* leftOut : {"BONES", "✓", "⚠", "  - "}) EXPECT_FALSE(has(compare.GetComparisonResult(), leftOut));
    EXPECT_FALSE(compare.HasAnimationMismatches());
}

TEST_F(Aids, AComparisonThatCannotRunKeepsTheLastOne) {
    FigureCompare& compare = root.add<FigureCompare>();
    compare.figureA = figure("Tovik");
    compare.figureB = figure("Gorvo");
    compare.CompareFigures();
    const std::string report = compare.GetComparisonResult();

    compare.figureB->node().destroy();
    compare.CompareFigures();
    compare.figureB = &root.addChild("Nobody").add<Figure>();
    compare.PrintMismatchedAnimations();
    EXPECT_TRUE(logged({"COMPARISON COMPLETE", "must be assigned!", "valid SkeletonDataFiles!"}));
    EXPECT_EQ(compare.GetComparisonResult(), report);
    EXPECT_TRUE(compare.HasAnimationMismatches());
}

TEST_F(Aids, TheReadoutCountsFramesInRealTime) {
    const Text& text = root.add<Text>();
    MobileUtilsScript& readout = root.add<MobileUtilsScript>();
    pass(0.6f);
    EXPECT_EQ(text.plain(), "60");
    for (int i = 0; i < 30; ++i) world().step(1 / 25.f);
    EXPECT_EQ(text.plain(), "25");

    for (const auto& [before, after] : {std::pair{60, 20}, {20, 25}, {55, 60}, {33, 33}}) {
        readout.lastFPS = before;
        readout.OnChangeFPS();
        EXPECT_EQ(readout.lastFPS, after);
    }
}

TEST_F(Aids, OnlyLayersThatDoNotExistAreRepaired) {
    Node &kept = root.addChild("Kept"), &lost = kept.addChild("Lost");
    kept.layer = Layer::Loading;
    lost.layer = Layer(17);
    FixSortingLayerOfGarden::FixSortingLayersRecursive(root);
    EXPECT_TRUE(logged({"Lost"}));
    EXPECT_EQ(kept.layer, Layer::Loading);
    EXPECT_EQ(lost.layer, Layer::NewCC);
}

TEST_F(Aids, ShowingAndHidingAreLogged) {
    Node& watched = root.addChild("Watched");
    watched.add<TestScript>();
    watched.setActive(false);
    EXPECT_TRUE(logged({"Enable:Watched | Test", "Disable:Watched | Test"}));
}

} // namespace
