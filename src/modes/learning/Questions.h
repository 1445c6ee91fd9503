// Draws the sums and differences of the six games.
#pragma once

#include <string>
#include <string_view>
#include <vector>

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

private:
    char sign_;
    int largest_;
    bool renews_;
    SumDetails now_;
    std::vector<int> options_;
    std::vector<SumDetails> pool_; // subtractions that have not been asked yet
};

} // namespace abacoro::learning
