#include "core/display/ObjectThemeData.h"

#include <algorithm>

#include "base/Lists.h"
#include "stage/base/Reading.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {

const ComponentType<ObjectThemeData> type{"ObjectThemeData"};

// In the order of Themes.
constexpr std::string_view ThemeNames[] = {
    "Regular",         "Easter",         "BackToSchool", "TovikRoomHalloween", "TovikRoomChristmas",
    "TovikRoomWinter", "TovikValentine", "SpringTheme",  "EnvironmentDay"};

} // namespace

void ObjectThemeData::read(const Attributes& attributes) {
    for (const std::string& name : wordsOf(attributes.text("themes", "Regular"))) {
        const auto found = std::ranges::find(ThemeNames, name);
        if (found == std::end(ThemeNames))
            attributes.complain("there is no theme \"" + name + "\"");
        else
            themes_.push_back(Themes(found - std::begin(ThemeNames)));
    }
}

void ObjectThemeData::activated() {
    if (!has(themes_, ConstantData::ActiveTheme)) node().setActive(false);
}

} // namespace abacoro
