// Keeps its node at a point of the figure on the node above: a balloon in the hand, a touch area on the belly.
// Template attribute: point, as Figure::point names them.
#include "stage/figure/Figure.h"
#include "stage/scene/Template.h"

namespace stage {
namespace {

class OnFigure : public Component {
protected:
    void read(const Attributes& attributes) override { point_ = attributes.text("point"); }
    void arrange() override {
        if (const Figure* figure = node().parent()->get<Figure>()) node().setLocal(figure->point(point_));
    }

private:
    std::string point_;
};

const ComponentType<OnFigure> type{"OnFigure"};

} // namespace
} // namespace stage
