/*
 * Keeps the painting as a PNG document. LoadTexture has the size in the file's header checked
 * before anything is unpacked, and a file that fails on the way is set aside before an empty
 * bitmap takes its place.
 */
#include "garden/painting/SavedPainting.h"

#include "stage/base/Log.h"
#include "stage/device/Storage.h"

namespace abacoro::garden {
namespace {

// Asked before the file is unpacked: a damaged one may claim any size.
bool hasTheRightSize(std::string_view png) {
    // PNG stores width and height as four bytes each, highest first, so 512 is 0, 0, 2, 0. The
    // length of Size is passed along because a plain string would end at its first zero.
    constexpr std::size_t WidthAndHeightAt = 16;
    constexpr char High = PaintingSide >> 8, Low = PaintingSide & 255;
    constexpr char Size[]{0, 0, High, Low, 0, 0, High, Low};
    return png.size() > WidthAndHeightAt && png.substr(WidthAndHeightAt).starts_with({Size, sizeof Size});
}

std::optional<Bitmap> readPainting() {
    const std::optional<std::string> file = Storage::readDocument(savedTextureFilename);
    if (!file) return {};
    const std::string complaint = std::string("Failed to load texture: ") + savedTextureFilename;
    if (hasTheRightSize(*file)) return Bitmap::from(*file, complaint);
    log(complaint + " is no picture of the board's size");
    return {};
}

} // namespace

Bitmap LoadTexture() {
    if (Storage::hasDocument(savedTextureFilename)) {
        if (std::optional<Bitmap> painting = readPainting()) return std::move(*painting);
        Storage::setAside(savedTextureFilename);
    }
    return {PaintingSide, PaintingSide};
}

bool SaveTexture(const Bitmap& painting) {
    const std::optional<std::string> file = painting.png();
    return file && Storage::writeDocument(savedTextureFilename, *file);
}

} // namespace abacoro::garden
