// For trying out other suggestions than those of "Locale.xml": <AddRegioninLanguages data="DataFiles/Regions.csv"/>
// replaces the regions of all languages by those of a text with lines such as "any label,in;np,Nepali,2".
#include <algorithm>
#include <sstream>

#include "base/Lists.h"
#include "content/locale/LocaleManager.h"
#include "stage/base/Log.h"
#include "stage/device/Resources.h"
#include "stage/scene/Template.h"

namespace abacoro::startup {
namespace {

class AddRegioninLanguages : public Component {
public:
    void read(const Attributes& attributes) override { data_ = attributes.text("data"); }

protected:
    void started() override {
        const std::optional<std::string> text = Resources::read(data_);
        if (!text) return;
        for (Locale& locale : LocaleManager::Instance().locales) locale.regionData.clear();
        for (const std::string& line : split(*text, '\n')) add(split(line, ','));
    }

private:
    static void add(const std::vector<std::string>& fields) {
        int order = 0;
        if (fields.size() < 4 || !(std::istringstream(fields[3]) >> order)) return;
        std::vector<Locale>& locales = LocaleManager::Instance().locales;
        const auto locale = std::ranges::find(locales, fields[2], &Locale::languageName);
        if (locale == locales.end()) return log("Not Found Language : " + fields[2]);
        for (const std::string& id : split(fields[1], ';'))
            if (std::ranges::count(locale->regionData, id, &LangaugeRegion::regionId) == 0)
                locale->regionData.push_back({order, id});
    }

    std::string data_;
};

const ComponentType<AddRegioninLanguages> type{"AddRegioninLanguages"};

} // namespace
} // namespace abacoro::startup
