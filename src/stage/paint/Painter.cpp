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

Painter::Sight Painter::sight(const Rect& area) const {
    // Between fetching and letting go lies some room, so that what sways at the limit is not read again and again.
    constexpr float Fetched = 1, Kept = 1.25f;
    const Rect seen = view();
    if (area.overlaps(seen)) return Sight::Seen;
    const Vec2 screen{std::fmax(seen.w, 1136.f), std::fmax(seen.h, 640.f)}; // also around a small clipped window
    if (area.overlaps(seen.grown(screen * Fetched))) return Sight::Near;
    return area.overlaps(seen.grown(screen * Kept)) ? Sight::Between : Sight::Far;
}

} // namespace stage
