// Writes down what fingers and keys do on it, for the play that tries the robot's hands.
#include "stage/scene/Template.h"
#include "stage/scene/World.h"
#include "stage/text/Text.h"

namespace {

using namespace stage;

class TouchPad : public Component {
public:
    TouchPad() { catchesTouches = true; }
    void onDown(const Pointer& pointer) override { way_ = 0, at_ = pointer.position; }
    void onDrag(const Pointer& pointer) override {
        way_ += step_ = distance(std::exchange(at_, pointer.position), pointer.position);
    }
    void onEndDrag(const Pointer&) override {
        stroke_->setText(std::to_string(std::lround(way_)) + (step_ > 20 ? " thrown" : " put down"));
    }
    void frame() override {
        const Input& input = world().input;
        fingers_->setText(std::to_string(input.touches().size()));
        if (input.wentDown("Tab")) keys_->setText(input.isDown("Shift") ? "backwards" : "forwards");
    }

private:
    Child<Text> stroke_{this, "Stroke"}, fingers_{this, "Fingers"}, keys_{this, "Keys"};
    Vec2 at_;
    float way_ = 0, step_ = 0;
};
const ComponentType<TouchPad> type{"TouchPad"};

} // namespace
