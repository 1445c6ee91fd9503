// What the gates ask: something that a grown-up answers at a glance, and a small child cannot.
#pragma once

#include <random>
#include <string>

namespace abacoro::parents {

// The numbers are those that the device stores.
enum class Kind { Code = 1, Addition, Subtraction, Multiplication };

// What the grown-ups have chosen. A stored value that is no kind counts as the code, or nobody could ever get in.
Kind chosenKind();
void choose(Kind kind);

struct Question {
    std::string equation; // "7 + 2 = "; empty for a code, whose digits are shown as words
    std::string answer;   // plain digits; a code may begin with zeros

    bool isCode() const { return equation.empty(); }
    // 7 or 11: a single tap or a double one may hit it.
    bool isOneKey() const { return answer.find_first_not_of(answer[0]) == std::string::npos; }
};

Question drawQuestion(Kind kind, std::mt19937& chance);
Question sampleQuestion(Kind kind);

} // namespace abacoro::parents
