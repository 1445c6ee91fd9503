#include "rewards/Treasures.h"

#include "base/ExtentionMenthods.h"
#include "data/GameDataManager.h"
#include "stage/base/Log.h"

namespace abacoro::rewards {

std::vector<int> Treasure::owned() const {
    std::vector<int> numbers;
    for (const pugi::xml_node stored : GameDataManager::GetToyArrayData(section, row)) {
        const std::string text = stored.attribute(numberAttribute).value();
        if (const int number = ExtentionMenthods::TryParseInt(text, 0); number >= 1 && number <= pictures)
            numbers.push_back(number);
        else
            logOnce(GameDataManager::currentFile() + ": there is no " + row + " \"" + text + '"');
    }
    return numbers;
}

} // namespace abacoro::rewards
