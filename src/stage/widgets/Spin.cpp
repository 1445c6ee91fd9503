// Turns round and round. Attribute: speed (degrees a second).
#include <cmath>

#include "stage/scene/Template.h"

namespace stage {
namespace {

class Spin : public Component {
public:
    void read(const Attributes& attributes) override { speed_ = attributes.number("speed", 6); }

protected:
    void animate(float seconds) override { node().setTurn(std::fmod(node().turn() + speed_ * seconds, 360.f)); }

private:
    float speed_ = 6;
};
const ComponentType<Spin> type{"Spin"};

} // namespace
} // namespace stage
