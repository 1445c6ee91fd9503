#include "stage/Painter.h"

namespace stage {

void Painter::quad(const TextureRef& texture, const Rect& source, const Rect& target, const Affine& place, Color tint) {
    const float right = target.x + target.w, top = target.y + target.h;
    const float east = source.x + source.w, south = source.y + source.h;
    const Vertex corners[] = {{place({target.x, top}), {source.x, source.y}, tint},
                              {place({right, top}), {east, source.y}, tint},
                              {place({right, target.y}), {east, south}, tint},
                              {place({target.x, target.y}), {source.x, south}, tint}};
    static constexpr int order[] = {0, 1, 2, 0, 2, 3};
    triangles(texture, corners, order);
}

} // namespace stage
