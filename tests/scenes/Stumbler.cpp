// Half a second after a tap its routine reaches for a child that is not there.
#include "stage/scene/Template.h"

using namespace stage;

namespace {

class Stumbler : public Component {
public:
    void onClick(const Pointer&) override { start(stumble()); }

private:
    Routine stumble() {
        co_await seconds(0.5f);
        node().need("Step").setActive(true);
    }
};

const ComponentType<Stumbler> type{"Stumbler"};

} // namespace
