// Tells an author how two figures differ, by the names of what they are made of.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Stage.h"
#include "stage/figure/Figure.h"

namespace abacoro::devaids {

// In the reports a figure's own parts are its bones, the props that it can hold its slots, the pictures that both are
// painted from its skins, and its clips its animations. Names are compared letter by letter. Reports go to the log.
//
// Template attributes: figureA and figureB (paths below this node), and every switch below by its name.
class FigureCompare : public Component {
public:
    using Names = std::vector<std::string>;
    using Durations = std::map<std::string, float>;

    Ref<Figure> figureA, figureB;
    bool compareOnStart = false, logDetailedComparison = true;
    bool compareBones = true, compareSlots = true, compareSkins = true, compareAnimations = true, compareEvents = true;

    // Without two figures either of these logs why, and leaves all results as they were.
    void CompareFigures();
    void PrintMismatchedAnimations();

    std::string GetComparisonResult() const;
    // What the last comparison of animations found.
    Names GetAnimationsMissingInB() const { return animationsMissingInB_; }
    Names GetAnimationsMissingInA() const { return animationsMissingInA_; }
    Durations GetAnimationsFromA() const { return animationDurationsA_; }
    Durations GetAnimationsFromB() const { return animationDurationsB_; }
    bool HasAnimationMismatches() const { return GetTotalMismatchedAnimationsCount() > 0; }
    int GetTotalMismatchedAnimationsCount() const;

    void read(const Attributes& attributes) override;

protected:
    void started() override;

private:
    struct Skeletons;
    Skeletons skeletons() const;
    void noteAnimations(const Skeletons& both);

    std::string pathA_, pathB_, comparisonResult_;
    Names animationsMissingInB_, animationsMissingInA_;
    Durations animationDurationsA_, animationDurationsB_;
};

} // namespace abacoro::devaids
