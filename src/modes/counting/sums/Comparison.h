// The rules of comparing sums: two additions side by side, and the one sign that belongs between them.
#pragma once

#include <array>
#include <string_view>

namespace abacoro::counting::sums {

enum class CompareOperatorType { GreaterThan, EqualTo, LessThan };
inline constexpr std::array Operators{CompareOperatorType::GreaterThan, CompareOperatorType::EqualTo,
                                      CompareOperatorType::LessThan};

struct Addition {
    int first = 1, second = 1;
    int sum() const { return first + second; }
};

// "Left" is what is read first: where boards are mirrored, it stands on the right.
struct CompareRowData {
    Addition left, right;
    CompareOperatorType CorrectOperator() const;
};
using QuestionSet = std::array<CompareRowData, 2>;

// The sums of a game lie between these two, both included.
struct Band {
    int least, most;
};
// For what was chosen in the hub: "Medium" or "Hard". Anything else is easy.
Band bandOf(std::string_view gameModeType);

// Every sign is equally likely, in each row for itself. No addend is 0.
QuestionSet GenerateRows(Band band);

// ">", "=" or "<"
const char* GetOperatorSymbol(CompareOperatorType type);

} // namespace abacoro::counting::sums
