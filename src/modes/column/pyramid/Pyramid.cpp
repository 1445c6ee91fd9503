#include "modes/column/pyramid/Pyramid.h"

#include <algorithm>

#include "base/ExtentionMenthods.h"
#include "base/Lists.h"

namespace abacoro::column::pyramid {
namespace {

constexpr int LastEasyLevel = 3, LargestEasy = 5, LargestDigit = 9;
constexpr int FarthestOption = 20;

std::vector<int> shuffled(int least, int most) { return ExtentionMenthods::Shuffled(numbersBetween(least, most)); }

} // namespace

PyramidValues GeneratePyramidValues(int level) {
    PyramidValues values{};
    std::copy_n(shuffled(1, level <= LastEasyLevel ? LargestEasy : LargestDigit).begin(), GivenCount, values.begin());
    for (const Step& step : Steps) values[step.asked] = values[step.first] + values[step.second];
    return values;
}

std::vector<int> GenerateAnswerOptions(int sum, std::size_t count) {
    std::vector<int> options = sum <= LargestDigit ? shuffled(1, LargestDigit)
                                                   : shuffled(std::max(1, sum - FarthestOption), sum + FarthestOption);
    std::erase(options, sum);
    options.resize(count - 1);
    options.insert(options.begin() + std::ptrdiff_t(ExtentionMenthods::draw(count)), sum);
    return options;
}

} // namespace abacoro::column::pyramid
