#include "modes/puzzles/picturesums/Solution.h"

#include <algorithm>

#include "base/Nodes.h"
#include "modes/puzzles/picturesums/Lines.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/text/Text.h"

namespace abacoro::puzzles::picturesums {
namespace {

const ComponentType<Solution> type{"PictureSumSolution"};

constexpr float StepHeight = 94, BetweenThings = 30, WordGap = 8;
constexpr float LargestScale = 0.92f, Room = 670; // long lines are written smaller
constexpr std::size_t StepsOfFirstThing = 2;
constexpr float OpensIn = 0.25f, ClosesIn = 0.15f, StepEvery = 0.35f;
constexpr Color Found{1, 0.88f, 0.3f, 1};

bool tellsValue(const Line& step) { return thingOf(step[0]) >= 0 && step[1] == "="; }

} // namespace

void Solution::open(const Puzzle& puzzle, const Pictures& pictures) {
    isOpen_ = true;
    stopTweens(node());
    node().setActive(true);
    destroyChildren(*steps_);
    const std::vector<Line> lines = workedSolution(puzzle);
    const float top = (StepHeight * float(lines.size() - 1) + BetweenThings) / 2;
    float scale = LargestScale;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        Node& step = steps_->addChild("Step_" + std::to_string(i + 1));
        step.setAnchored({0, top - StepHeight * float(i) - (i < StepsOfFirstThing ? 0 : BetweenThings)});
        scale = std::min(scale, Room / writeLine(step, lines[i], pictures, "Templates/PictureSums/Chalk", WordGap));
        step.setScale(0);
        if (!tellsValue(lines[i])) continue;
        Node& value = step.child(step.childCount() - 1);
        value.setName(i < StepsOfFirstThing ? "Ans_1" : "Ans_2");
        value.need<Text>().style.color = Found;
    }
    steps_->setScale(scale);
    growIn(node(), OpensIn);
    start("revealSteps", revealSteps());
}

Routine Solution::revealSteps() {
    co_await seconds(OpensIn);
    for (int i = 0; i < steps_->childCount(); ++i) {
        scaleTo(steps_->child(i), 1, OpensIn).ease(Ease::OutBack);
        speech_.effect("ChockSound1");
        co_await seconds(StepEvery);
    }
}

void Solution::close() {
    if (!std::exchange(isOpen_, false)) return;
    stop("revealSteps");
    stopTweens(node());
    scaleTo(node(), 0, ClosesIn).thenHide();
}

} // namespace abacoro::puzzles::picturesums
