#include "stage/scene/Capture.h"

#include "stage/base/Log.h"
#include "stage/paint/SdlPainter.h"
#include "stage/scene/World.h"

namespace stage {

std::optional<Bitmap> Capture::of(Node& node, float pixelsPerUnit) {
    constexpr float Rounding = 0.01f; // of a size that comes from anchors
    const Vec2 pixels = node.rect().size() * pixelsPerUnit;
    const float width = node.canvasRect().w;
    std::optional<Bitmap> made;
    if (painter && node.isShown() && width > 0)
        made = painter().apart(int(pixels.x + Rounding), int(pixels.y + Rounding), pixels.x / width,
                               [&node](Painter& with) { world().drawAlone(with, node); });
    if (!made) log("no picture can be made of \"" + node.path() + "\"");
    return made;
}

} // namespace stage
