// What the painter keeps in the graphics library: its window, and the pictures.
#pragma once

#include <SDL.h>
#include <SDL_opengl.h>

#include <memory>
#include <span>
#include <string>

#include "stage/paint/Painter.h"
#include "stage/paint/Textures.h"

namespace stage {

// The window with all that belongs to it. Pictures hold it too, so that they can be freed in any order.
struct SdlScreen {
    // Takes over a window that is open; without one it makes a hidden one. Throws if this machine cannot draw.
    explicit SdlScreen(SDL_Window* open);
    ~SdlScreen();
    SdlScreen(const SdlScreen&) = delete;
    SdlScreen& operator=(const SdlScreen&) = delete;

    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    SDL_Texture* canvas = nullptr; // instead of a window
    bool usesOpenGl = false;
    int longestSide = 0; // of a texture
    decltype(&glTexImage2D) texImage = nullptr;
    decltype(&glTexParameteri) texParameter = nullptr;
    decltype(&glPixelStorei) pixelStore = nullptr;
};

// A picture in the graphics memory, or on its way there.
class SdlPicture : public Texture {
public:
    SdlPicture(std::shared_ptr<SdlScreen> screen, Vec2 pixelSize, bool grey = false)
        : screen_(std::move(screen)), size_(pixelSize), isGrey_(grey) {}
    ~SdlPicture() override;
    Vec2 size() const override { return size_; }

    // Moves the pixels into the graphics memory, with all smaller versions where the library can use them.
    void upload(const Pixels& pixels, bool reduced = false);
    // Makes room for pixels that the caller brings. False, with a line in the log, if there is none.
    bool create(int width, int height, Uint32 format = SDL_PIXELFORMAT_ARGB8888);
    void useSmaller(bool on);

    SDL_Texture* texture = nullptr;
    std::shared_ptr<const PictureLoader::Job> job; // until the pixels have come
    std::string file;                              // from which it can be read once more, in full size
    bool fillsBorder = false, isReduced = false;
    Rect solid;

private:
    void store(const Pixels& pixels, bool reduced);
    bool storeAll(std::span<const Pixels::Level> levels);

    std::shared_ptr<SdlScreen> screen_;
    Vec2 size_;
    bool isGrey_;
    bool hasSmaller_ = false, usesSmaller_ = false;
};

} // namespace stage
