// "toys NAME…": the child has won these toys before.
#include <sstream>

#include "data/GameDataManager.h"
#include "stage/base/Probe.h"

namespace abacoro {
namespace {

std::string giveToys(std::string_view line) {
    std::istringstream words{std::string(line)};
    for (std::string name; words >> name;) GameDataManager::AddGiftsIntoXml(name);
    return {};
}
const Probe probe{"toys", giveToys};

} // namespace
} // namespace abacoro
