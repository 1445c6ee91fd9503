// Beside an <Arrangement/>: its cells share the room of the node's parent, whatever the shape of the screen, and begin
// on the side where the language does. A grid names its rows; a row that scrolls names the shape of a cell (width over
// height), and stands in the middle while it is shorter than its view.
#include <algorithm>

#include "base/Stage.h"
#include "content/locale/ArabicLanguageController.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Layout.h"

namespace abacoro::outreach {
namespace {

class TilesFill : public Component {
public:
    void read(const Attributes& attributes) override {
        rows_ = attributes.number("rows", 1);
        shape_ = attributes.number("shape", 1);
    }

protected:
    void started() override {
        frame();
        cells_->arrange();
        if (ScrollView* view = node().parent()->get<ScrollView>()) view->setPosition({cells_->reversed ? 1.f : 0.f, 1});
    }
    void frame() override {
        const Vec2 room = node().parent()->rect().size() + cells_->gap;
        const float height = room.y / rows_ - cells_->gap.y;
        cells_->reversed = ArabicLanguageController::IsArabicLanguage;
        if (cells_->columns > 0) {
            cells_->cell = {room.x / float(cells_->columns) - cells_->gap.x, height};
            return;
        }
        cells_->cell = {height * shape_, height};
        cells_->inset.left = cells_->inset.right =
            std::max(0.f, (room.x - shownTiles() * (cells_->cell.x + cells_->gap.x)) / 2);
    }

private:
    float shownTiles() const {
        float count = 0;
        for (int i = 0; i < node().childCount(); ++i) count += node().child(i).isSwitchedOn();
        return count;
    }

    Child<Arrangement> cells_{this, ""};
    float rows_ = 1, shape_ = 1;
};

const ComponentType<TilesFill> type{"TilesFill"};

} // namespace
} // namespace abacoro::outreach
