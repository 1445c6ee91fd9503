#include "stage/text/LetterParticles.h"

#include <cmath>

#include "stage/base/Reading.h"
#include "stage/base/Utf8.h"
#include "stage/scene/Template.h"
#include "stage/text/Fonts.h"

namespace stage {
namespace {

const ComponentType<LetterParticles> type{"LetterParticles"};

constexpr float PixelsPerEm = 160; // a digit is about as large as the pictures of other particles

// White, so that each piece gives it its colour.
TextureRef paint(const std::u32string& text, Painter& painter) {
    const std::shared_ptr<const Font> font = Fonts::family("", true).fontFor(text.front());
    if (!font) return nullptr;
    const GlyphRun run = font->shape(text);
    Mask mask(int(std::ceil(run.width * PixelsPerEm)) + 2, int(std::ceil((run.top - run.bottom) * PixelsPerEm)) + 2);
    font->paint(run, {1, run.top * PixelsPerEm + 1}, PixelsPerEm, false, 0, mask);
    std::vector<std::uint8_t> rgba(mask.covered.size() * 4, 255);
    for (std::size_t i = 0; i < mask.covered.size(); ++i) rgba[4 * i + 3] = mask.covered[i];
    return painter.pixels(mask.width, mask.height, rgba);
}

} // namespace

void LetterParticles::read(const Attributes& attributes) {
    Particles::read(attributes);
    texts_ = wordsOf(attributes.text("text"));
}

std::vector<TextureRef> LetterParticles::looks(Painter& painter) const {
    std::vector<TextureRef> looks;
    for (const std::string& text : texts_) looks.push_back(paint(letters(writing ? writing(text) : text), painter));
    return looks;
}

} // namespace stage
