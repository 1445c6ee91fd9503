// The paper of the painting board. Every finger on it leaves a line in the chosen colour. The painting is saved when
// the fingers rest, when the board or the app goes away and when it is cleared, never while a line grows.
#pragma once

#include <map>
#include <optional>

#include "garden/painting/Brush.h"
#include "stage/scene/Event.h"
#include "stage/widgets/PixelPicture.h"

namespace abacoro::garden {

class TexturePainter : public Component {
public:
    void UpdatePaintColor(PaintColor newColor);
    // Rubs out from where this finger last was on the paper; beside the paper it does nothing.
    void rub(const Pointer& pointer);
    // The finger's next line does not join its last one.
    void lift(const Pointer& pointer) { strokes_.erase(pointer.finger); }
    void ClearTexture();

    Event<PaintColor> colorChanged;
    Event<> lineDrawn; // a finger has let go, and it had moved

    void created() override;
    void deactivated() override;
    void frame() override;
    void onDown(const Pointer& pointer) override;
    void onDrag(const Pointer& pointer) override;
    void onUp(const Pointer& pointer) override;

private:
    struct Stroke {
        Texel lastPaintPosition;
        bool isLine = false;
    };
    std::optional<Texel> GetTexelPosition(Vec2 onCanvas) const; // nothing beside the paper
    void paint(const Pointer& pointer, const Brush& brush, PaintColor color);
    void save();

    static constexpr int PencilRadius = 5, DusterRadius = 25;
    const Brush pencil_{PencilRadius}, duster_{DusterRadius};
    Child<PixelPicture> paper_{this, ""};
    PaintColor currentColor = PaintColor::Red;
    std::map<int, Stroke> strokes_; // by finger
    bool isUnsaved_ = false;
    double unsavedSince_ = 0;
    std::optional<double> savesAt_; // unless something is painted until then
};

} // namespace abacoro::garden
