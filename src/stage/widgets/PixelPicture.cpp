#include "stage/widgets/PixelPicture.h"

#include "stage/scene/Template.h"

namespace stage {
namespace {
const ComponentType<PixelPicture> type{"PixelPicture"};
}

Bitmap& PixelPicture::change() {
    texture_.reset();
    return bitmap_;
}

void PixelPicture::draw(Painter& painter, const Affine& place, Color tint) {
    if (painter.sight(place.around(node().rect())) != Painter::Sight::Seen) return texture_.reset();
    if (!texture_) texture_ = painter.pixels(bitmap_.width(), bitmap_.height(), bitmap_.bytes());
    if (texture_) painter.quad(texture_, {0, 0, texture_->size().x, texture_->size().y}, node().rect(), place, tint);
}

} // namespace stage
