// The easel around the paper: five pencils, twelve pots of paint, a duster, and a bucket that washes everything off.
#include <optional>

#include "base/InputController.h"
#include "base/Nodes.h"
#include "garden/AudioControlNewCC.h"
#include "garden/BackGroundMoving.h"
#include "garden/painting/TexturePainter.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::garden {
namespace {

constexpr float PencilIn = 100, PencilOut = 130, SlideSeconds = 0.15f, GateSeconds = 0.5f;
constexpr int LinesToAHint = 2;
constexpr std::string_view HasDustedKey = "DusterHelp";

void sound(std::string_view clip) { AudioControlNewCC::Instance().SetThemeBasedAudio(clip); }

// A name that is not listed here, Red's own included, gives red.
PaintColor SelctedColor(std::string_view colorname) {
    if (colorname == "Skyblue") return PaintColor::SkyBlue;
    if (colorname == "Green") return PaintColor::Green;
    if (colorname == "Yellow") return PaintColor::Yellow;
    if (colorname == "Purple") return PaintColor::Purple;
    return PaintColor::Red;
}

// The pots, in the order of PaintColor. The brush stands in the one whose colour is being painted.
class ColorUIController : public Component {
protected:
    void started() override {
        // A pot's place among the children is the number of its colour, so their order must follow
        // PaintColor and there can be no more than its twelve.
        for (int i = 0; i < node().childCount(); ++i) {
            Node& pot = node().child(i);
            const Bitmap::Pixel paint = paintOf(PaintColor(i));
            pot.need<Picture>("Pot/Paint").tint = {paint.r / 255.f, paint.g / 255.f, paint.b / 255.f};
            pot.need<Button>().clicked.subscribe(*this, [this, i] {
                sound("Paint_Dip");
                painter().UpdatePaintColor(PaintColor(i));
            });
        }
        // The mark follows the painter and not the tap, because a pencil changes the colour too.
        painter().colorChanged.subscribe(*this, [this](PaintColor color) { mark(color); });
        mark(PaintColor::Red);
    }

private:
    TexturePainter& painter() const { return node().parent()->need<TexturePainter>("_texturePainter"); }
    void mark(PaintColor color) const {
        for (int i = 0; i < node().childCount(); ++i)
            node().child(i).need<Machine>().play(PaintColor(i) == color ? "Chosen" : "Idle");
    }
};

// Tells of the one finger that holds it.
class Duster : public Component {
public:
    Event<const Pointer&> taken, moved, dropped;

    void onDown(const Pointer& pointer) override {
        // A second finger is ignored until the first lets go, so the three events tell of one
        // finger at a time.
        if (finger_) return;
        finger_ = pointer.finger;
        taken.raise(pointer);
    }
    void onDrag(const Pointer& pointer) override {
        if (finger_ == pointer.finger) moved.raise(pointer);
    }
    void onUp(const Pointer& pointer) override {
        if (finger_ != pointer.finger) return;
        finger_.reset();
        dropped.raise(pointer);
    }

private:
    std::optional<int> finger_;
};

// Joins the tools to the painter: pencils pick a colour, the duster rubs, the bucket clears, and
// finished lines come back to be counted for the hint. ActivePencil is the one that sticks out,
// except while the duster is held or pencils change.
class DrawingBoard : public Component {
protected:
    void created() override {
        ActivePencil = pencils_->child(0);
        for (Button* pencil : pencils_->allInChildren<Button>())
            pencil->clicked.subscribe(*this, [this, tapped = Ref<Node>(pencil->node())] {
                if (InputController::canInput()) CycleToNextColor(*tapped);
            });
        painter_->lineDrawn.subscribe(*this, [this] { countLine(); });
        duster_->taken.subscribe(*this, [this](const Pointer& pointer) { OnDusterPointerDown(pointer); });
        duster_->moved.subscribe(*this, [this](const Pointer& pointer) { OnDusterDrag(pointer); });
        duster_->dropped.subscribe(*this, [this](const Pointer& pointer) { OnDusterPointerUp(pointer); });
        clear_->clicked.subscribe(*this, [this] { wash(); });
    }

private:
    // The name lets a new slide replace one still running on the same pencil, so that two do not
    // pull at its x.
    static Tween slide(Node& pencil, float x) {
        stopTweens(pencil, "slide");
        return moveXTo(pencil, x, SlideSeconds).ease(Ease::Linear).named("slide");
    }

    void CycleToNextColor(Node& pencil) {
        // Half a second outlasts the two slides of 0.15 seconds each, so a tap on another pencil
        // cannot cut in between.
        InputController::DisableInputForDelay(GateSeconds);
        sound("Pencil_Slide");
        // The second slide looks up ActivePencil only when it begins, after the next line has
        // changed it, so the old pencil goes in and the new one comes out. If both are the same,
        // it goes in and out again.
        slide(*ActivePencil, PencilIn).then([this] { slide(*ActivePencil, PencilOut); });
        ActivePencil = pencil;
        painter_->UpdatePaintColor(SelctedColor(pencil.name()));
    }

    void countLine() {
        // Each second line plays the hint until a drag of the duster has been stored; from then on
        // lines are no longer counted.
        if (Storage::getInt(HasDustedKey) != 0 || ++DusterHelpCounter < LinesToAHint) return;
        DusterHelpCounter = 0;
        resting_->play("DusterHighlight");
    }

    void OnDusterPointerDown(const Pointer& pointer) {
        // Only the resting picture is hidden. Its parent holds the Duster and must stay active to
        // go on hearing the finger's drags and release.
        resting_->node().setActive(false);
        DusterMoving->setActive(true);
        DusterMoving->setPosition(pointer.position);
        sound("Duster_Lift");
        slide(*ActivePencil, PencilIn);
        painter_->rub(pointer);
    }

    void OnDusterDrag(const Pointer& pointer) {
        // Even a drag off the board counts as having used the duster, though the duster then stays
        // at its last point and rubs nothing.
        Storage::set(HasDustedKey, 1);
        if (!node().canvasRect().contains(pointer.position)) return;
        DusterMoving->setPosition(pointer.position);
        painter_->rub(pointer);
    }

    void OnDusterPointerUp(const Pointer& pointer) {
        painter_->lift(pointer);
        DusterMoving->setActive(false);
        resting_->node().setActive(true);
        resting_->play("Back");
        // Brings out the pencil that went in when the duster was taken, and returns the paint to
        // its colour even if a pot was chosen last.
        CycleToNextColor(*ActivePencil);
    }

    // The painter tries to save the empty paper at once; the chosen colour stays.
    void wash() {
        sound("Paint_Wash");
        clear_->node().need<Machine>().play("Splash");
        showAnew(*foam_);
        painter_->ClearTexture();
    }

    Child<TexturePainter> painter_{this, "_texturePainter"};
    Child<Node> pencils_{this, "Pencils"}, DusterMoving{this, "DusterMoving"}, foam_{this, "Foam"};
    Child<Duster> duster_{this, "DusterPlace"};
    Child<Machine> resting_{this, "DusterPlace/Duster"};
    Child<Button> clear_{this, "btn_Clear"};
    Ref<Node> ActivePencil; // the first one is out from the start
    int DusterHelpCounter = 0;
};

const ComponentType<ColorUIController> potsType{"ColorUIController"};
const ComponentType<Duster> dusterType{"Duster"};
const ComponentType<DrawingBoard> type{"DrawingBoard"};
const Registered<GardenPiece> piece{{.place = 5000, .path = "Templates/Garden/DrawingBoard"}};

} // namespace
} // namespace abacoro::garden
