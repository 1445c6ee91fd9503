#include "stage/paint/Painter.h"

namespace stage {

Quad::Quad(const Rect& source, const Rect& target, const Affine& place, Color tint) {
    const float right = target.x + target.w, top = target.y + target.h;
    const float east = source.x + source.w, south = source.y + source.h;
    corners = {{{place({target.x, top}), {source.x, source.y}, tint},
                {place({right, top}), {east, source.y}, tint},
                {place({right, target.y}), {east, south}, tint},
                {place({target.x, target.y}), {source.x, south}, tint}}};
}

} // namespace stage
