// The arithmetic of the snowy hill: which sums are asked for, and which numbers the snowballs bear.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace abacoro::tracksnow::snow {

constexpr int TargetsPerClimb = 4, BallsInRow = 5;
constexpr int TutorialTarget = 10;

struct Range {
    int least, most; // both included
    friend bool operator==(Range, Range) = default;
};
// It widens with the number of targets that were ever drawn for this child.
Range targetRange(int drawnBefore);

// A target, and the snowballs that have been taken for it.
struct Sum {
    int target = 0;
    std::vector<int> taken = {};
    bool isTutorial = false; // the child's very first one

    int total() const;
    int missing() const { return target - total(); }
    bool takes(int number) const { return number <= missing(); }
};

// "3 + 4 = 7" word by word, in the order of reading. From three numbers on it has two lines, so that it stays large.
std::vector<std::vector<std::string>> written(const Sum& sum);

// The five different numbers that a climb begins with.
std::vector<int> firstNumbers(const Sum& sum);
// For a ball that joins these. It is none of theirs, and small enough unless they have all the small ones already.
int newNumber(const Sum& sum, const std::vector<int>& row);
// What the penguin brings for a ball that has burst. In the tutorial he sees to it that one more tap can end the sum.
int penguinNumber(const Sum& sum, int burst, std::vector<int> row);
// The number that the hand points at, if one fits.
std::optional<int> helpfulNumber(const Sum& sum, const std::vector<int>& row);

} // namespace abacoro::tracksnow::snow
