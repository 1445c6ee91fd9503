// Links into the app name an event, such as the launch of a new game: abacoro://open?event=dualplayermode. The name
// waits here until the screen that it concerns reads it. A link never opens anything for grown-ups.
#pragma once

#include <string>

#include "base/Singleton.h"

namespace abacoro {

class StoreEventManager : public Singleton<StoreEventManager> {
public:
    // The event stands between the first "=" and the next. One that is not known changes nothing.
    void onDeepLinkActivated(const std::string& url);

    std::string myEventName; // of the last accepted link; empty if there is none

protected:
    void activated() override { takeLinks(); } // the one that started the app, before the home screen sets its marks
    void frame() override { takeLinks(); }

private:
    void takeLinks();
};

} // namespace abacoro
