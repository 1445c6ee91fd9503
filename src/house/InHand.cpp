// Something that the figure above it holds in its left hand.
#include "stage/Figure.h"
#include "stage/Template.h"

namespace abacoro {
using namespace stage;
namespace {

class InHand : public Component {
protected:
    void arrange() override { node().setLocal(node().parent()->get<Figure>()->hand(Side::Left)); }
};

const ComponentType<InHand> type{"InHand"};

} // namespace
} // namespace abacoro
