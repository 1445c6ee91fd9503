#include "modes/learning/Questions.h"

#include <algorithm>

#include "core/drag/Numbers.h"

namespace abacoro::learning {

using drag::chance;

std::vector<SumDetails> QuestionsGenerator::GeneratePossibleQuestion(int startFrom, int endAt,
                                                                     std::string_view operatorType) {
    std::vector<SumDetails> all;
    if (operatorType != "-") return all;
    for (int i = startFrom; i <= endAt; ++i)
        for (int j = startFrom; j < i; ++j) all.push_back({i, j, i - j});
    return all;
}

static SumDetails drawSum(int most) {
    int first = chance(1, most), second = chance(1, most);
    // A sum that is too large gets a smaller number in place of the smaller one of the two.
    if (first + second > most) {
        if (second < first)
            first = chance(1, most - first);
        else
            second = chance(1, most - second);
    }
    return {first, second, first + second};
}

void Questions::draw(std::string_view range, int solved) {
    const int most = std::min(largest_, drag::largestNumber(range, solved));
    if (sign_ == '+') {
        const SumDetails before = now_;
        do now_ = drawSum(most);
        while (now_ == before);
    } else {
        const bool widest = solved == 20 && (range == "1-20" || range == "1-50");
        if (renews_ && widest) pool_.clear();
        if (pool_.empty()) pool_ = QuestionsGenerator::GeneratePossibleQuestion(1, most, "-");
        auto picked = pool_.begin();
        do picked = pool_.begin() + chance(0, int(pool_.size()) - 1);
        while (*picked == now_); // a pool that is filled anew holds the last question again
        now_ = *picked;
        pool_.erase(picked);
    }
    options_ = drag::drawOptions(now_.Answer, most);
}

std::vector<std::string> Questions::tokens() const {
    return {std::to_string(first()), std::string(1, sign_), std::to_string(second()), "=", std::to_string(result())};
}
std::string Questions::equation() const {
    std::string all;
    for (const std::string& token : tokens()) all += (all.empty() ? "" : " ") + token;
    return all;
}

} // namespace abacoro::learning
