#include "stage/scene/Capture.h"

#include <cmath>

#include "stage/base/Log.h"
#include "stage/paint/SdlPainter.h"
#include "stage/scene/World.h"

namespace stage {

std::optional<Bitmap> Capture::of(Node& node, float pixelsPerUnit) {
    const Vec2 pixels = node.rect().size() * pixelsPerUnit;
    const float width = node.canvasRect().w;
    std::optional<Bitmap> made;
    if (painter && node.isShown() && width > 0)
        made = painter().apart(int(std::lround(pixels.x)), int(std::lround(pixels.y)), pixels.x / width,
                               [&node](Painter& with) { world().drawAlone(with, node); });
    if (!made) log("no picture can be made of \"" + node.path() + "\"");
    return made;
}

} // namespace stage
