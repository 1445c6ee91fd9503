// The stage's own scene, for the plays that try the stage without the app.
#include "stage/Figure.h"
#include "stage/Machine.h"
#include "stage/Template.h"
#include "stage/Text.h"
#include "stage/Tween.h"
#include "stage/World.h"

namespace robot {
namespace {

using namespace stage;

class StageScene : public Component {
public:
    // True if the piece stays.
    bool answer(Node& piece, Vec2 at);
    void expectPiece(bool on) { slot->trigger(on ? "NextHighlight" : "Idle"); }

protected:
    void activated() override { tovik->clipCompleted.subscribe(*this, &StageScene::rest); }

private:
    void rest(const std::string& clip) {
        if (clip != "Idle") tovik->set("Idle", true);
    }

    Child<Machine> slot{this, "Board/Slot"};
    Child<Node> effects{this, "Board/Effects"};
    Child<Figure> tovik{this, "Tovik"};
};
const ComponentType<StageScene> sceneType{"StageScene"};

// A digit that can be dragged to the board. A wrong one comes home.
class StagePiece : public Component {
public:
    void onBeginDrag(const Pointer& pointer) override {
        if (isPlaced) return;
        home = node().anchored();
        grip = node().position() - pointer.position;
        node().parent()->toFront();
        node().toFront();
        scaleTo(node(), 1.12f, 0.12f);
        trail = spawn("Objects/Particles/toy_trail", node());
        trail->toBack();
        scene()->expectPiece(true);
    }
    void onDrag(const Pointer& pointer) override {
        if (!isPlaced) node().setPosition(pointer.position + grip);
    }
    void onEndDrag(const Pointer& pointer) override {
        if (isPlaced) return;
        if (trail) trail->destroy();
        scaleTo(node(), 1, 0.12f);
        scene()->expectPiece(false);
        isPlaced = scene()->answer(node(), pointer.position);
        node().get<Machine>()->trigger(isPlaced ? "Placed" : "WrongMatch");
        if (!isPlaced) moveTo(node(), home, 0.35f).ease(Ease::OutBack);
    }

private:
    StageScene* scene() const { return node().getInParents<StageScene>(); }

    Vec2 home, grip;
    Ref<Node> trail;
    bool isPlaced = false;
};
const ComponentType<StagePiece> pieceType{"StagePiece"};

bool StageScene::answer(Node& piece, Vec2 at) {
    if (!slot->node().canvasRect().contains(at) || piece.getInChildren<Text>()->plain() != "5") return false;
    piece.setParent(slot->node());
    moveTo(piece, {}, 0.15f);
    spawn("Objects/Particles/font_back_effect", *effects);
    spawn("Objects/Particles/confetti", *effects)->setAnchored({-214, -320});
    call("clean up", 5, [this] {
        while (effects->childCount() > 0) effects->child(0).destroy();
    });
    tovik->set("Front_W_S_Hi");
    return true;
}

} // namespace
} // namespace robot
