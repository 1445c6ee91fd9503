// Small things that an author puts on a node for a while. Like all of this folder, only development builds have them.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro::devaids {

// Writes the frames a second into the text on its own node. Template attribute: frequency, the seconds of a reading.
class MobileUtilsScript : public Component {
public:
    // Steps through 20, 25 … 60 and around again. It only chooses: the app keeps the screen's own rate.
    void OnChangeFPS();
    int lastFPS = 60;

    void read(const Attributes& attributes) override;

protected:
    void activated() override;

private:
    Routine measure();
    float frequency_ = 0.5f;
};

// Puts what lies on a layer that does not exist on the garden's. It never runs by itself in a scene that plays.
namespace FixSortingLayerOfGarden {
void FixSortingLayersRecursive(Node& node);
bool SortingLayerExists(int id);
} // namespace FixSortingLayerOfGarden

// Logs whenever its node is shown or hidden.
class TestScript : public Component {
protected:
    void activated() override { tell("Enable:"); }
    void deactivated() override { tell("Disable:"); }

private:
    void tell(const std::string& tag) const;
};

// Keeps the place of a component that has been taken out.
class EmptyComponent : public Component {};

} // namespace abacoro::devaids
