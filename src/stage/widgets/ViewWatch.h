// Tells when the rectangle of its node comes onto the screen and when it has left it, whether or not anything is drawn.
#pragma once

#include "stage/scene/Event.h"

namespace stage {

class ViewWatch : public Component {
public:
    Event<bool> changed; // being hidden is leaving, too
    bool isInView() const { return isInView_; }

    void arrange() override;
    void deactivated() override { note(false); }

private:
    void note(bool inView);
    bool isInView_ = false;
};

} // namespace stage
