// Pixels that change while they are shown, stretched over the node: a child's painting.
#pragma once

#include "stage/paint/Bitmap.h"
#include "stage/paint/Painter.h"
#include "stage/scene/Component.h"

namespace stage {

class PixelPicture : public Component {
public:
    PixelPicture() { catchesTouches = true; }

    const Bitmap& bitmap() const { return bitmap_; }
    // To paint on or to replace, within this frame. However often it is asked for, the screen gets it once.
    Bitmap& change();

    void copied(const Component& original) override { *this = static_cast<const PixelPicture&>(original); }
    void deactivated() override { texture_.reset(); }
    void draw(Painter& painter, const Affine& place, Color tint) override;

private:
    Bitmap bitmap_;
    TextureRef texture_;
};

} // namespace stage
