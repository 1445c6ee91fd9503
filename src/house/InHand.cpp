// Something that the figure above it holds in its left hand.
#include "base/Stage.h"
#include "stage/figure/Figure.h"
#include "stage/scene/Template.h"

namespace abacoro::house {
namespace {

class InHand : public Component {
protected:
    void arrange() override { node().setLocal(node().parent()->get<Figure>()->hand(Side::Left)); }
};

const ComponentType<InHand> type{"InHand"};

} // namespace
} // namespace abacoro::house
