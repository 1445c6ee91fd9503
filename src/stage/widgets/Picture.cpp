#include "stage/widgets/Picture.h"

#include <algorithm>
#include <array>
#include <map>

#include "stage/base/Log.h"
#include "stage/paint/Textures.h"
#include "stage/scene/Template.h"

namespace stage {
namespace {
const ComponentType<Picture> type{"Picture"};
}

void Picture::read(const Attributes& attributes) {
    static const std::map<std::string, Fit, std::less<>> fits{
        {"stretch", Fit::Stretch}, {"inside", Fit::Inside}, {"cover", Fit::Cover}, {"tile", Fit::Tile}};
    image_ = attributes.text("image");
    isMissing_ = !isThere();
    if (isMissing_) attributes.complain("there is no picture \"" + image_ + "\"");
    tint = attributes.color("tint");
    isGrey_ = attributes.yes("grey");
    slice = attributes.number("slice");
    fill = attributes.number("fill", 1);
    fillFrom_ = attributes.text("fillfrom", "left");
    if (const auto found = fits.find(attributes.text("fit", "stretch")); found != fits.end())
        fit = found->second;
    else
        attributes.complain("fit is stretch, inside, cover or tile");
    const pugi::xml_node around = attributes.element().parent();
    if (!around.attribute("size") && !around.attribute("stretch") && !image_.empty()) takeImageSize();
}

void Picture::setImage(std::string_view path) {
    if (image_ == path) return;
    image_ = path;
    texture_.reset();
    isMissing_ = !isThere();
    if (isMissing_) logOnce("\"" + node().path() + "\" asks for the picture \"" + image_ + "\", which is not there");
}

void Picture::setGrey(bool on) {
    if (std::exchange(isGrey_, on) != on) texture_.reset();
}

// A picture of the disk, such as a child's painting, shows itself only when it is read.
bool Picture::isThere() const { return image_.empty() || image_.starts_with('/') || pictureSize(image_); }

Vec2 Picture::imageSize() const { return pictureSize(image_).value_or(Vec2{}); }
void Picture::takeImageSize() {
    if (const Vec2 size = imageSize(); size.x > 0) node().setSize(size);
}

bool Picture::fetch(Painter& painter, const Rect& onCanvas) {
    const Painter::Sight sight = painter.sight(onCanvas);
    if (sight == Painter::Sight::Far) texture_.reset();
    if (sight <= Painter::Sight::Near && !image_.empty() && !texture_)
        texture_ = isGrey_ ? painter.greyPicture(image_) : painter.picture(image_);
    return sight == Painter::Sight::Seen && (texture_ || image_.empty());
}

void Picture::draw(Painter& painter, const Affine& place, Color color) {
    Rect area = node().rect();
    if (isMissing_ || !fetch(painter, place.around(area))) return;
    color = color * tint;
    if (!texture_) return painter.quad(nullptr, {}, area, place, color);
    if (slice > 0) return drawSliced(painter, area, place, color);

    const Vec2 pixels = texture_->size();
    Rect source{0, 0, pixels.x, pixels.y};
    if (fit == Fit::Inside) {
        const float scale = std::min(area.w / pixels.x, area.h / pixels.y);
        const Vec2 middle = area.middle(), size = pixels * scale;
        area = {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
    } else if (fit == Fit::Cover) {
        const float scale = std::max(area.w / pixels.x, area.h / pixels.y);
        const Vec2 seen = area.size() / scale;
        source = {(pixels.x - seen.x) / 2, (pixels.y - seen.y) / 2, seen.x, seen.y};
    } else if (fit == Fit::Tile) {
        return drawTiled(painter, area, place, color);
    }
    if (const float part = std::clamp(fill, 0.f, 1.f); part < 1) {
        const Rect whole = area, all = source;
        if (fillFrom_ == "left" || fillFrom_ == "right") {
            const float cut = fillFrom_ == "right" ? 1 - part : 0;
            area = {whole.x + cut * whole.w, whole.y, whole.w * part, whole.h};
            source = {all.x + cut * all.w, all.y, all.w * part, all.h};
        } else {
            const float cut = fillFrom_ == "top" ? 1 - part : 0;
            area = {whole.x, whole.y + cut * whole.h, whole.w, whole.h * part};
            source = {all.x, all.y + (1 - part - cut) * all.h, all.w, all.h * part};
        }
    }
    painter.quad(texture_, source, area, place, color);
}

// From the upper left corner; the tiles at the edges are cut.
void Picture::drawTiled(Painter& painter, const Rect& area, const Affine& place, Color color) {
    const Vec2 tile = texture_->size() / PixelsPerUnit;
    const Vec2 first{(std::floor(offset.x) - offset.x) * tile.x, (offset.y - std::ceil(offset.y)) * tile.y};
    for (float y = first.y; y < area.h; y += tile.y)
        for (float x = first.x; x < area.w; x += tile.x) {
            const Vec2 from{std::max(x, 0.f), std::max(y, 0.f)};
            const Vec2 part = Vec2{std::min(x + tile.x, area.w), std::min(y + tile.y, area.h)} - from;
            const Vec2 corner = (from - Vec2{x, y}) * PixelsPerUnit;
            painter.quad(texture_, {corner.x, corner.y, part.x * PixelsPerUnit, part.y * PixelsPerUnit},
                         {area.x + from.x, area.y + area.h - from.y - part.y, part.x, part.y}, place, color);
        }
}

// Corners keep their size, edges stretch one way, the middle both.
void Picture::drawSliced(Painter& painter, const Rect& area, const Affine& place, Color color) {
    const Vec2 pixels = texture_->size();
    const float border = std::min({slice, area.w / 2, area.h / 2}), cut = slice * PixelsPerUnit;
    const std::array<float, 4> x{area.x, area.x + border, area.x + area.w - border, area.x + area.w};
    const std::array<float, 4> y{area.y + area.h, area.y + area.h - border, area.y + border, area.y};
    const std::array<float, 4> u{0, cut, pixels.x - cut, pixels.x}, v{0, cut, pixels.y - cut, pixels.y};
    for (std::size_t row = 0; row < 3; ++row)
        for (std::size_t column = 0; column < 3; ++column) {
            const Rect part{x[column], y[row + 1], x[column + 1] - x[column], y[row] - y[row + 1]};
            if (part.w > 0 && part.h > 0)
                painter.quad(texture_, {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}, part, place,
                             color);
        }
}

} // namespace stage
