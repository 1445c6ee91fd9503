// Draws the questions of the drag-the-answer games. Their numbers grow with the child: with the range that grown-ups
// chose and with how much has been solved.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Stage.h"
#include "stage/scene/World.h"

namespace abacoro::learning {

// Two numbers and their sum or difference.
struct SumDetails {
    int FirstNumber = 0, SecondNumber = 0, Answer = 0;
    friend bool operator==(const SumDetails&, const SumDetails&) = default;
};

// All pairs of two different numbers whose difference is at least one.
struct QuestionsGenerator {
    static std::vector<SumDetails> GeneratePossibleQuestion(int startFrom, int endAt, std::string_view operatorType);
};

// The question of the moment, with the answers to choose from. It remembers what was asked; each game has its own.
class Questions {
public:
    // Numbers never exceed `largest`. Some games throw away half a pool when the widest stage begins.
    Questions(char sign, int largest, bool renewsAtWidest) : sign_(sign), largest_(largest), renews_(renewsAtWidest) {}

    // The next question, never the same twice in a row, of a child who has solved so many. `range` is "1-5", "1-10",
    // "1-20" or "1-50".
    void draw(std::string_view range, int solved);

    int first() const { return now_.FirstNumber; }
    int second() const { return now_.SecondNumber; }
    int result() const { return now_.Answer; }
    char sign() const { return sign_; }
    // Three different numbers, the result first.
    const std::vector<int>& options() const { return options_; }
    // "3", "+", "2", "=", "5"
    std::vector<std::string> tokens() const;
    // "3 + 2 = 5"
    std::string equation() const;

    // The largest number of a stage.
    static int largestNumber(std::string_view range, int solved);

private:
    char sign_;
    int largest_;
    bool renews_;
    SumDetails now_;
    std::vector<int> options_;
    std::vector<SumDetails> pool_; // subtractions that have not been asked yet
};

// A whole number from `least` to `most`, both included.
int chance(int least, int most);

// Mixes what lies in slots. The first element never stays last, so that an answer drawn first moves.
template <class Element> void shuffleSlots(std::vector<Element>& slots) {
    for (int i = int(slots.size()) - 1; i > 0; --i)
        std::swap(slots[std::size_t(i)], slots[std::size_t(chance(0, int(slots.size()) - 2))]);
}

} // namespace abacoro::learning
