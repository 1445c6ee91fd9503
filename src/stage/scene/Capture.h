// A picture of one node and what is in it, to be printed or shared:
//
//     if (const auto sheet = Capture::of(certificate, 2))
//         if (const auto file = sheet->jpg()) Storage::writeDocument("Child 1.jpg", *file);
#pragma once

#include <functional>
#include <optional>

#include "stage/paint/Bitmap.h"

namespace stage {

class Node;
class SdlPainter;

struct Capture {
    // The node's rectangle on white, with so many pixels for each of its own units. The node has to be shown and to
    // have started, but may lie beside the screen or behind other things. Nothing, and a line in the log, on failure.
    static std::optional<Bitmap> of(Node& node, float pixelsPerUnit);

    // Set by whoever shows the world, since the nodes hold that painter's textures.
    static inline std::function<SdlPainter&()> painter;
};

} // namespace stage
