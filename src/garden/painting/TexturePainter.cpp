#include "garden/painting/TexturePainter.h"

#include "garden/painting/SavedPainting.h"
#include "stage/base/Probe.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace abacoro::garden {
namespace {
constexpr float SavedAfter = 1;  // seconds without a stroke
constexpr float SavedWithin = 5; // if there are none: at the end of the next line

const ComponentType<TexturePainter> type{"TexturePainter"};

// For plays: the red, green and blue in the middle of the painting.
const Probe painted{"painted", [](std::string_view wanted) -> std::string {
                        const TexturePainter* painter = world().canvas().getInChildren<TexturePainter>();
                        if (!painter) return "there is no painting board";
                        const auto [r, g, b, a] =
                            painter->node().need<PixelPicture>().bitmap().at(PaintingSide / 2, PaintingSide / 2);
                        const std::string found = std::to_string(r) + " " + std::to_string(g) + " " + std::to_string(b);
                        return found == wanted ? "" : "it is " + found;
                    }};
} // namespace

void TexturePainter::created() {
    paper_->change() = LoadTexture();
    // An app that is put away may never be asked again.
    world().paused.subscribe(*this, [this](bool away) {
        if (away) save();
    });
}

void TexturePainter::deactivated() {
    strokes_.clear();
    save();
}

void TexturePainter::save() {
    if (isUnsaved_) isUnsaved_ = !SaveTexture(paper_->bitmap());
}

void TexturePainter::UpdatePaintColor(PaintColor newColor) {
    currentColor = newColor;
    colorChanged.raise(newColor);
}

void TexturePainter::ClearTexture() {
    paper_->change() = Bitmap(PaintingSide, PaintingSide);
    isUnsaved_ = true;
    save();
}

void TexturePainter::onDown(const Pointer& pointer) {
    lift(pointer);
    paint(pointer, pencil_, currentColor);
}

void TexturePainter::onDrag(const Pointer& pointer) {
    if (world().nodeAt(pointer.position) == &node()) paint(pointer, pencil_, currentColor);
}

void TexturePainter::onUp(const Pointer& pointer) {
    const auto stroke = strokes_.extract(pointer.finger);
    if (stroke && stroke.mapped().isLine) lineDrawn.raise();
    if (world().clock.game - unsavedSince_ > SavedWithin) save();
}

void TexturePainter::rub(const Pointer& pointer) { paint(pointer, duster_, PaintColor::White); }

std::optional<Texel> TexturePainter::GetTexelPosition(Vec2 onCanvas) const {
    const Rect paper = node().rect();
    const Vec2 at = node().toCanvas().inverse()(onCanvas);
    if (!paper.contains(at)) return {};
    const auto texel = [](float share) { return int(std::lrint(share * PaintingSide)); };
    return Texel{texel((at.x - paper.x) / paper.w), PaintingSide - 1 - texel((at.y - paper.y) / paper.h)};
}

void TexturePainter::paint(const Pointer& pointer, const Brush& brush, PaintColor color) {
    const std::optional<Texel> at = GetTexelPosition(pointer.position);
    if (!at) return;
    const auto [entry, isNew] = strokes_.try_emplace(pointer.finger, Stroke{*at});
    Stroke& stroke = entry->second;
    if (!isNew && stroke.lastPaintPosition == *at) return;
    brush.DrawLine(paper_->change(), stroke.lastPaintPosition, *at, color);
    stroke = {*at, !isNew};
    const double now = world().clock.game;
    savesAt_ = now + SavedAfter;
    if (!std::exchange(isUnsaved_, true)) unsavedSince_ = now;
}

// The app may end without a word, such as with the desktop. Not at once: a line must not wait for the disk.
void TexturePainter::frame() {
    if (savesAt_ && world().clock.game > *savesAt_) {
        savesAt_.reset(); // a full disk is not asked again before the next line
        save();
    }
}

} // namespace abacoro::garden
