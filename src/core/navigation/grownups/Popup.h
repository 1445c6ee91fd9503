// A popup whose buttons act once, and only while it is on top. <Popup/> by itself serves one that can only be closed.
#pragma once

#include <functional>

#include "base/Stage.h"
#include "stage/widgets/Controls.h"

namespace abacoro {

class Popup : public Component {
protected:
    static constexpr float PressBlocks = 0.9f, PressClosesAfter = 0.2f;

    void created() override;
    virtual void onCloseButton();

    // Whether a press counts now; if so it clicks, and closes the input gate for so long.
    bool takesPress(float blocks = 0);
    // The popup is gone when `then` runs, so that must not refer to it.
    void closeAfter(float delay, std::function<void()> then = {});

private:
    Child<Button> closeButton_{this, "WindowContent/btnClose", Need::Optional};
};

} // namespace abacoro
