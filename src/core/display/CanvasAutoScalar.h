// The canvas is 1136 units wide and as high as the screen's shape gives. A few screens are drawn for one height.
#pragma once

#include "base/Singleton.h"

namespace abacoro {

class CanvasAutoScalar : public Singleton<CanvasAutoScalar> {
public:
    // 640 units high on every shape, as long as the screen that asks is active.
    void ResetToDefaultPosition(Component& screen);

protected:
    void created() override;
    void frame() override;

private:
    void fit();

    Ref<Component> screen_;
    bool fixed_ = false;
};

} // namespace abacoro
