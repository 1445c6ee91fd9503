// The one painting that this device keeps.
#pragma once

#include "base/Stage.h"
#include "stage/paint/Bitmap.h"

namespace abacoro::garden {

inline constexpr int PaintingSide = 512;
inline constexpr const char* savedTextureFilename = "paintedTexture.png";

// White if there is none. A file that cannot be used gives white too, and is logged and set aside.
Bitmap LoadTexture();
// False, and a line in the log, if it could not be written.
bool SaveTexture(const Bitmap& painting);

} // namespace abacoro::garden
