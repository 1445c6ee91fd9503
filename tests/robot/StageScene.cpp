// The stage's own scene, for the plays that try the stage without the app.
#include "stage/figure/Figure.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/scene/World.h"
#include "stage/text/Text.h"
#include "stage/widgets/Machine.h"

namespace robot {
namespace {

using namespace stage;

class StageScene : public Component {
public:
    // True if the piece stays.
    bool answer(Node& piece, Vec2 at);
    void expectPiece(bool on) { slot_->trigger(on ? "NextHighlight" : "Idle"); }

protected:
    void activated() override { tovik_->clipCompleted.subscribe(*this, &StageScene::rest); }

private:
    void rest(const std::string& clip) {
        if (clip != "Idle") tovik_->play("Idle", true);
    }

    Child<Machine> slot_{this, "Board/Slot"};
    Child<Node> effects_{this, "Board/Effects"};
    Child<Figure> tovik_{this, "Tovik"};
};
const ComponentType<StageScene> sceneType{"StageScene"};

// A digit that can be dragged to the board. A wrong one comes home.
class StagePiece : public Component {
public:
    void onBeginDrag(const Pointer& pointer) override {
        if (isPlaced_) return;
        home_ = node().anchored();
        grip_ = node().position() - pointer.position;
        node().parent()->toFront();
        node().toFront();
        scaleTo(node(), 1.12f, 0.12f);
        trail_ = spawn("Objects/Particles/toy_trail", node());
        trail_->toBack();
        scene()->expectPiece(true);
    }
    void onDrag(const Pointer& pointer) override {
        if (!isPlaced_) node().setPosition(pointer.position + grip_);
    }
    void onEndDrag(const Pointer& pointer) override {
        if (isPlaced_) return;
        if (trail_) trail_->destroy();
        scaleTo(node(), 1, 0.12f);
        scene()->expectPiece(false);
        isPlaced_ = scene()->answer(node(), pointer.position);
        node().need<Machine>().trigger(isPlaced_ ? "Placed" : "WrongMatch");
        if (!isPlaced_) moveTo(node(), home_, 0.35f).ease(Ease::OutBack);
    }

private:
    StageScene* scene() const { return node().getInParents<StageScene>(); }

    Vec2 home_, grip_;
    Ref<Node> trail_;
    bool isPlaced_ = false;
};
const ComponentType<StagePiece> pieceType{"StagePiece"};

bool StageScene::answer(Node& piece, Vec2 at) {
    if (!slot_->node().canvasRect().contains(at) || piece.getInChildren<Text>()->plain() != "5") return false;
    piece.setParent(slot_->node());
    moveTo(piece, {}, 0.15f);
    spawn("Objects/Particles/font_back_effect", *effects_);
    spawn("Objects/Particles/confetti", *effects_)->setAnchored({-214, -320});
    call("clean up", 5, [this] {
        while (effects_->childCount() > 0) effects_->child(0).destroy();
    });
    tovik_->play("Front_W_S_Hi");
    return true;
}

} // namespace
} // namespace robot
