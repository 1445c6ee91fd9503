// The grown-ups' panel, as far as its pages know it. A page is a template; its feature registers it in its own file,
//
//     const Registered<PanelTab> tab{{PanelScreen::Worksheets, "Templates/Worksheets/Tab"}};
//
// and the panel shows a tab for it. docs/grown-ups.md tells of the room that a page has.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Registry.h"
#include "base/Stage.h"
#include "stage/scene/Event.h"

namespace abacoro {

enum class PanelScreen { Home, Settings, ParentApps, Worksheets };
// The pages that share the settings' room, behind a bar of their own.
enum class BarScreen { Shop, KidsGames, ParentGames };

template <class Place> struct Tab {
    Place place;
    std::string page;                  // its template
    std::function<bool()> isOffered{}; // asked when the panel opens; without it, always

    // Null if there is no page for this tab at the moment.
    static const Tab* offered(Place place) {
        for (const Tab& tab : Registered<Tab>::all())
            if (tab.place == place && (!tab.isOffered || tab.isOffered())) return &tab;
        return nullptr;
    }
};
using PanelTab = Tab<PanelScreen>;
using BarTab = Tab<BarScreen>;

struct GrownUpPanel {
    // What every button of a page does in place of the usual click: the panel's own, and a ring under the finger.
    static void click() { OnClick.raise(); }
    static inline Event<> OnClick;

    // Nothing while the panel is closed.
    static inline std::optional<PanelScreen> currentActiveScreen;
    // The star screen has closed on five of them: the panel goes on to the store's review.
    static inline Event<> OnFiveStars;
};

} // namespace abacoro
