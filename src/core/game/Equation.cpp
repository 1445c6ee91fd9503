#include "core/game/Equation.h"

#include "data/GameDataManager.h"

namespace abacoro {

std::vector<std::string> Equation::tokens() const {
    return {std::to_string(first), std::string(1, sign), std::to_string(second), "=", std::to_string(result())};
}

std::string Equation::text() const {
    std::string all;
    for (const std::string& token : tokens()) all += (all.empty() ? "" : " ") + token;
    return all;
}

void report(const Equation& solved, const std::string& modeName, int retries) {
    GameDataManager::OnWriteReportData(solved.text(), modeName, retries, solved.adds() ? "Add" : "Sub");
}

} // namespace abacoro
