#include "modes/column/pyramid/Pyramid.h"

#include <algorithm>

#include "base/Chance.h"
#include "base/Lists.h"

namespace abacoro::column::pyramid {
namespace {

constexpr int LastEasyLevel = 3, LargestEasy = 5, LargestDigit = 9;
constexpr int FarthestOption = 20;

std::vector<int> mixedBetween(int least, int most) { return shuffled(numbersBetween(least, most)); }

} // namespace

PyramidValues GeneratePyramidValues(int level) {
    PyramidValues values{};
    std::copy_n(mixedBetween(1, level <= LastEasyLevel ? LargestEasy : LargestDigit).begin(), GivenCount,
                values.begin());
    for (const Step& step : Steps) values[step.asked] = values[step.first] + values[step.second];
    return values;
}

std::vector<int> GenerateAnswerOptions(int sum, std::size_t count) {
    std::vector<int> options = sum <= LargestDigit
                                   ? mixedBetween(1, LargestDigit)
                                   : mixedBetween(std::max(1, sum - FarthestOption), sum + FarthestOption);
    std::erase(options, sum);
    options.resize(count - 1);
    options.insert(options.begin() + std::ptrdiff_t(drawIndex(count)), sum);
    return options;
}

} // namespace abacoro::column::pyramid
