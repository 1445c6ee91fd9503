#include "parents/gate/Question.h"

#include "stage/base/Log.h"
#include "stage/device/Storage.h"

namespace abacoro::parents {
namespace {

const std::string KindKey = "GrownUpNumtype";
constexpr int CodeDigits = 4;

Question equation(int a, const char* sign, int b, int result) {
    return {std::to_string(a) + sign + std::to_string(b) + " = ", std::to_string(result)};
}

} // namespace

Kind chosenKind() {
    const int stored = stage::Storage::getInt(KindKey, int(Kind::Code));
    if (stored >= int(Kind::Code) && stored <= int(Kind::Multiplication)) return Kind(stored);
    stage::logOnce(KindKey + " is " + std::to_string(stored) + ", which is no kind of question");
    return Kind::Code;
}

void choose(Kind kind) { stage::Storage::set(KindKey, int(kind)); }

Question drawQuestion(Kind kind, std::mt19937& chance) {
    const auto from = [&](int least, int most) { return std::uniform_int_distribution(least, most)(chance); };
    if (kind == Kind::Code) {
        Question code;
        for (int i = 0; i < CodeDigits; ++i) code.answer += char('0' + from(0, 9));
        return code;
    }
    if (kind == Kind::Multiplication) {
        const int a = from(2, 5), other = from(2, 4), b = other < a ? other : other + 1; // never the same twice
        return equation(a, " x ", b, a * b);
    }
    const int a = from(5, 9), b = from(1, 4);
    return kind == Kind::Addition ? equation(a, " + ", b, a + b) : equation(a, " - ", b, a - b);
}

Question sampleQuestion(Kind kind) {
    switch (kind) {
    case Kind::Addition:
        return {"5 + 2 =", "7"};
    case Kind::Subtraction:
        return {"3 - 1 =", "2"};
    case Kind::Multiplication:
        return {"2 x 3 =", "6"};
    case Kind::Code:
        break;
    }
    return {"", "1234"};
}

} // namespace abacoro::parents
