#include "modes/counting/sums/Comparison.h"

#include "base/Chance.h"

namespace abacoro::counting::sums {
namespace {

using enum CompareOperatorType;

constexpr Band Easy{2, 20}, Medium{21, 50}, Hard{51, 100}; // the smallest sum is 1 + 1

Addition SplitSum(int sum) {
    const int first = drawBetween(1, sum - 1);
    return {first, sum - first};
}

CompareRowData CreateRow(CompareOperatorType desired, Band band) {
    const int small = drawBetween(band.least, desired == EqualTo ? band.most : band.most - 1);
    const int big = desired == EqualTo ? small : drawBetween(small + 1, band.most);
    if (desired == GreaterThan) return {SplitSum(big), SplitSum(small)};
    return {SplitSum(small), SplitSum(big)};
}

} // namespace

CompareOperatorType CompareRowData::CorrectOperator() const {
    if (left.sum() == right.sum()) return EqualTo;
    return left.sum() > right.sum() ? GreaterThan : LessThan;
}

Band bandOf(std::string_view gameModeType) {
    if (gameModeType == "Medium") return Medium;
    return gameModeType == "Hard" ? Hard : Easy;
}

QuestionSet GenerateRows(Band band) {
    QuestionSet rows;
    for (CompareRowData& row : rows) row = CreateRow(anyOf(Operators), band);
    return rows;
}

const char* GetOperatorSymbol(CompareOperatorType type) { return std::array{">", "=", "<"}[std::size_t(type)]; }

} // namespace abacoro::counting::sums
