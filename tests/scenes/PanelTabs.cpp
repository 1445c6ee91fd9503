// "all-tabs" gives the grown-ups' panel a sample page for every tab but the first, so that its frame is played whole.
// "gate-to 17" opens the gate for that target; "gate-to-child" the other gate, whose outcome is the key "switched".
#include <list>

#include "core/navigation/GrownUpGate.h"
#include "core/navigation/GrownUpPanel.h"
#include "stage/base/Probe.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro {
namespace {

class SamplePage : public Component {
protected:
    void created() override {
        for (Button* row : node().allInChildren<Button>()) row->clicked.subscribe(*this, [] { GrownUpPanel::click(); });
    }
};
const ComponentType<SamplePage> type{"SamplePage"};

template <class Place> void fill(std::initializer_list<Place> places) {
    Registered<Tab<Place>>::all(); // made first, so that it outlives its entries
    static std::list<Registered<Tab<Place>>> added;
    for (const Place place : places) added.emplace_back(Tab<Place>{place, "Templates/Panel/SamplePage"});
}

const Probe allTabs{"all-tabs", [](std::string_view) {
                        fill({PanelScreen::Settings, PanelScreen::ParentApps, PanelScreen::Worksheets});
                        fill({BarScreen::Shop, BarScreen::KidsGames, BarScreen::ParentGames});
                        return std::string();
                    }};
const Probe gateTo{"gate-to", [](std::string_view target) {
                       askGrownUp(Target(std::stoi(std::string(target))));
                       return std::string();
                   }};
const Probe gateToChild{"gate-to-child", [](std::string_view) {
                            askToSwitchChild([](bool passed) {
                                Storage::set("switched", Storage::getText("switched") + (passed ? "yes." : "no."));
                            });
                            return std::string();
                        }};

} // namespace
} // namespace abacoro
