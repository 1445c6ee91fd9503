// A picture as SDL holds it while its file is read or written.
#pragma once

#include <SDL_image.h>

#include <memory>
#include <string_view>

namespace stage {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// From the bytes of a PNG, JPG or WebP file. Null if they are none; IMG_GetError tells why.
Surface readSurface(std::string_view file);

} // namespace stage
