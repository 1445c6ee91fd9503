#include "rewards/Collection.h"

#include <algorithm>
#include <ranges>

#include "base/ExtentionMenthods.h"
#include "data/GameDataManager.h"
#include "stage/base/Log.h"

namespace abacoro::rewards {

std::vector<Placed> Collection::onShow(const std::vector<pugi::xml_node>& oldestFirst) const {
    std::vector<Placed> lying;
    for (const pugi::xml_node stored : oldestFirst | std::views::reverse | std::views::take(shown)) {
        const std::string number = stored.attribute(numberAttribute).value();
        const std::string place = stored.attribute(placeAttribute).value();
        Placed thing{.number = ExtentionMenthods::TryParseInt(number, 0)};
        while (thing.place < places && placeName(thing.place) != place) ++thing.place;
        if (thing.number < 1 || thing.number > pictures || thing.place == places)
            log(std::string(section) + " of the child's document: cannot show \"" + number + "\" on \"" + place + '"');
        else if (std::ranges::count(lying, thing.place, &Placed::place) == 0)
            lying.push_back(thing);
    }
    return lying;
}

std::vector<Placed> Collection::onShow() const { return onShow(GameDataManager::GetToyArrayData(section, row)); }

} // namespace abacoro::rewards
