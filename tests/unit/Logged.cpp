#include "unit/Logged.h"

#include <algorithm>

#include "stage/base/Log.h"

testing::AssertionResult logged(const std::vector<std::string>& parts) {
    const std::vector<std::string> lines = stage::takeLog();
    const auto holds = [](const std::string& line, const std::string& part) { return line.find(part) != line.npos; };
    if (std::ranges::equal(lines, parts, holds)) return testing::AssertionSuccess();
    testing::AssertionResult wrong = testing::AssertionFailure() << lines.size() << " lines were logged";
    for (const std::string& line : lines) wrong << "\n  " << line;
    return wrong;
}

namespace {
struct LogReader : testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override {
        EXPECT_TRUE(logged({})) << "If the test means them, it says so: see tests/unit/Logged.h";
        stage::forgetLog();
    }
};
// The listener that was added last is told first, so a failure still counts for the test.
[[maybe_unused]] const bool reads = (testing::UnitTest::GetInstance()->listeners().Append(new LogReader), true);
} // namespace
