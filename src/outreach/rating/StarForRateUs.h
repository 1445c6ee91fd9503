// Five stars in a row. A touch lights them up to the one under the finger; the rating counts a moment after the finger
// has left, so that it can still be changed.
#pragma once

#include "base/Stage.h"
#include "stage/widgets/Layout.h"

namespace abacoro::outreach {

class StarForRateUs : public Component {
public:
    Event<> OnTouched;
    Event<int> OnClickEvent;
    int curr_Star = 0;

    // For its stars.
    void light(int stars);
    void lightAt(Vec2 onCanvas);
    void release();

protected:
    void activated() override;

private:
    Child<Arrangement> row_{this, ""};
};

} // namespace abacoro::outreach
