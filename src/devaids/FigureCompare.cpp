#include "devaids/FigureCompare.h"

#include <cstdio>

#include "stage/base/Log.h"
#include "stage/figure/FigureData.h"
#include "stage/scene/Template.h"

namespace abacoro::devaids {
namespace {

using Names = FigureCompare::Names;
using Durations = FigureCompare::Durations;

const ComponentType<FigureCompare> type{"FigureCompare"};

Names partsOf(const FigureData& figure, bool own) {
    Names names;
    for (const FigurePart& part : figure.look().sheet().parts)
        if ((part.picture == 0) == own) names.push_back(part.name);
    return names;
}
Names bones(const FigureData& figure) { return partsOf(figure, true); }
Names slots(const FigureData& figure) { return partsOf(figure, false); }
Names skins(const FigureData& figure) { return figure.look().sheet().pictures; }

Names animations(const FigureData& figure) {
    Names names;
    for (const FigureClip& clip : figure.clips()) names.push_back(clip.name);
    return names;
}

Names events(const FigureData& figure) {
    Names names;
    for (const FigureClip& clip : figure.clips())
        for (const FigureEvent& event : clip.events)
            if (std::ranges::find(names, event.name) == names.end()) names.push_back(event.name);
    return names;
}

Durations durations(const FigureData& figure) {
    Durations all;
    for (const FigureClip& clip : figure.clips()) all[clip.name] = clip.length;
    return all;
}

struct Section {
    std::string heading, title, word;
    bool FigureCompare::*isWanted;
    Names (*of)(const FigureData&);
    bool listsAll;
};
const Section Sections[] = {
    {"BONES", "Bones", "bones", &FigureCompare::compareBones, bones, false},
    {"SLOTS", "Slots", "slots", &FigureCompare::compareSlots, slots, false},
    {"SKINS", "Skins", "skins", &FigureCompare::compareSkins, skins, true},
    {"ANIMATIONS", "Animations", "animations", &FigureCompare::compareAnimations, animations, true},
    {"EVENTS", "Events", "events", &FigureCompare::compareEvents, events, true},
};

Names without(Names names, const Names& others) {
    std::erase_if(names, [&](const std::string& name) { return std::ranges::find(others, name) != others.end(); });
    return names;
}

std::string count(const Names& names) { return std::to_string(names.size()); }
std::string rule(std::size_t length) { return std::string(length, '=') + "\n"; }

std::string items(const Names& names, const Durations& lengths = {}) {
    std::string lines;
    for (const std::string& name : names) {
        char duration[40] = "";
        if (lengths.contains(name)) std::snprintf(duration, sizeof duration, " (Duration: %.2fs)", lengths.at(name));
        lines += "  - " + name + duration + "\n";
    }
    return lines;
}

std::string counts(const Section& kind, const Names& a, const Names& b) {
    std::string text = "\n----- " + kind.heading + " COMPARISON -----\n";
    text += "Figure A " + kind.title + ": " + count(a) + "\nFigure B " + kind.title + ": " + count(b) + "\n";
    if (a.size() != b.size()) text += "⚠ WARNING: Different number of " + kind.word + "!\n";
    return text;
}

std::string listing(const Section& kind, const char* side, const FigureData& figure) {
    const Names names = kind.of(figure);
    if (!kind.listsAll || names.empty()) return {};
    return "\n" + kind.title + " in " + side + ":\n" +
           items(names, kind.of == animations ? durations(figure) : Durations{});
}

std::string differences(const Section& kind, const Names& a, const Names& b) {
    const auto only = [&](const Names& names, const char* where) {
        return names.empty() ? "" : "\n" + kind.title + where + " (" + count(names) + "):\n" + items(names);
    };
    const std::string text = only(without(a, b), " in A but NOT in B") + only(without(b, a), " in B but NOT in A");
    return text.empty() && !(kind.listsAll && a.empty()) ? "✓ All " + kind.word + " match!\n" : text;
}

std::string mismatches(const std::string& has, const std::string& lacks, const Names& names, const Durations& lengths) {
    if (names.empty()) return {};
    return "⚠ Animations in '" + has + "' but NOT in '" + lacks + "' (" + count(names) + "):\n" +
           items(names, lengths) + "\n";
}

} // namespace

struct FigureCompare::Skeletons {
    std::shared_ptr<const FigureData> a, b;
    explicit operator bool() const { return a && b; }
};

void FigureCompare::read(const Attributes& attributes) {
    pathA_ = attributes.text("figureA");
    pathB_ = attributes.text("figureB");
    compareOnStart = attributes.yes("compareOnStart");
    logDetailedComparison = attributes.yes("logDetailedComparison", true);
    for (const Section& kind : Sections) this->*kind.isWanted = attributes.yes(("compare" + kind.title).c_str(), true);
}

void FigureCompare::started() {
    if (!pathA_.empty()) figureA = &node().need<Figure>(pathA_);
    if (!pathB_.empty()) figureB = &node().need<Figure>(pathB_);
    if (compareOnStart) CompareFigures();
}

FigureCompare::Skeletons FigureCompare::skeletons() const {
    if (!figureA || !figureB) {
        log("FigureCompare: Both Figure A and Figure B must be assigned!");
        return {};
    }
    const auto data = [](const Figure& one) { return one.figure().empty() ? nullptr : figureNamed(one.figure()); };
    const Skeletons both{data(*figureA), data(*figureB)};
    if (!both) log("FigureCompare: Both figures must have valid SkeletonDataFiles!");
    return both;
}

void FigureCompare::noteAnimations(const Skeletons& both) {
    const Names a = animations(*both.a), b = animations(*both.b);
    animationDurationsA_ = durations(*both.a);
    animationDurationsB_ = durations(*both.b);
    animationsMissingInB_ = without(a, b);
    animationsMissingInA_ = without(b, a);
}

void FigureCompare::CompareFigures() {
    const Skeletons both = skeletons();
    if (!both) return;
    if (compareAnimations) noteAnimations(both);
    std::string report = "===== FIGURE COMPARISON REPORT =====\nFigure A: " + figureA->node().name() +
                         "\nFigure B: " + figureB->node().name() + "\n" + rule(36) + "\n";
    for (const Section& kind : Sections) {
        if (!(this->*kind.isWanted)) continue;
        const Names a = kind.of(*both.a), b = kind.of(*both.b);
        report += counts(kind, a, b);
        if (logDetailedComparison)
            report += listing(kind, "A", *both.a) + listing(kind, "B", *both.b) + differences(kind, a, b);
    }
    comparisonResult_ = report + rule(36) + "===== COMPARISON COMPLETE =====\n";
    log(comparisonResult_);
}

void FigureCompare::PrintMismatchedAnimations() {
    const Skeletons both = skeletons();
    if (!both) return;
    noteAnimations(both);
    const std::string &a = figureA->node().name(), &b = figureB->node().name();
    std::string report = "===== MISMATCHED ANIMATIONS REPORT =====\n";
    report += "Figure A: " + a + " (" + count(animations(*both.a)) + " animations)\n";
    report += "Figure B: " + b + " (" + count(animations(*both.b)) + " animations)\n" + rule(41) + "\n";
    report += mismatches(a, b, animationsMissingInB_, animationDurationsA_);
    report += mismatches(b, a, animationsMissingInA_, animationDurationsB_);
    if (!HasAnimationMismatches())
        report += "✓ No animation mismatches found!\nBoth figures have the same animations.\n";
    log(report + rule(41));
}

std::string FigureCompare::GetComparisonResult() const {
    return comparisonResult_.empty() ? "No comparison has been performed yet." : comparisonResult_;
}

int FigureCompare::GetTotalMismatchedAnimationsCount() const {
    return int(animationsMissingInA_.size() + animationsMissingInB_.size());
}

} // namespace abacoro::devaids
