#include "stage/paint/Surface.h"

#include <SDL_endian.h>

#include <cstring>

namespace stage {
namespace {

// The decoder would read on and on for a piece that claims to be longer than the rest of the file.
bool isCutOffPng(std::string_view file) {
    constexpr std::string_view Signature = "\x89PNG\r\n\x1a\n";
    constexpr std::size_t AroundPiece = 12; // its length and kind stand before it, its checksum behind it
    if (!file.starts_with(Signature)) return false;
    file.remove_prefix(Signature.size());
    while (file.size() >= AroundPiece) {
        std::uint32_t length = 0;
        std::memcpy(&length, file.data(), sizeof length);
        length = SDL_SwapBE32(length);
        if (length > file.size() - AroundPiece) return true;
        file.remove_prefix(length + AroundPiece);
    }
    return false;
}

} // namespace

Surface readSurface(std::string_view file) {
    if (isCutOffPng(file)) {
        IMG_SetError("it is cut off");
        return {nullptr, SDL_FreeSurface};
    }
    return {IMG_Load_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1), SDL_FreeSurface};
}

} // namespace stage
