// "given NAME VALUE": a play changes a setting of the child, as the grown-ups or many days of playing would.
#include <sstream>

#include "data/GameDataManager.h"
#include "stage/base/Probe.h"

namespace abacoro {
namespace {

std::string give(std::string_view line) {
    std::istringstream words{std::string(line)};
    std::string name, value;
    if (!(words >> name >> value)) return "which setting, and which value?";
    GameDataManager::SetPrefsValue(name, value);
    return GameDataManager::GetPrefsValueString(name, "") == value ? "" : "there is no setting " + name;
}
const Probe probe{"given", give};

} // namespace
} // namespace abacoro
