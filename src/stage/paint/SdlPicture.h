// What the painter keeps in the graphics library: its window, and the pictures.
#pragma once

#include <SDL.h>
#include <SDL_opengl.h>

#include <memory>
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
    decltype(&glTexSubImage2D) texSubImage = nullptr;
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

    // Moves pixels into the graphics memory, with all smaller versions where the library can use them. That is done in
    // bands, since a whole backdrop would hold up a frame; what was shown before stays until the last one.
    void receive(std::shared_ptr<const Pixels> pixels, bool reduced);
    void receiveBand();
    bool isReceiving() const { return coming_.pixels != nullptr; }
    void receiveAll(std::shared_ptr<const Pixels> pixels);
    // Makes room for pixels that the caller brings. False, with a line in the log, if there is none.
    bool create(int width, int height, Uint32 format = SDL_PIXELFORMAT_ARGB8888);
    void useSmaller(bool on);

    SDL_Texture* texture = nullptr;
    std::shared_ptr<const PictureLoader::Job> job; // until all pixels have come
    std::string file;                              // from which it can be read once more, in full size
    bool fillsBorder = false, isReduced = false;
    Rect solid;

private:
    struct Coming {
        std::shared_ptr<const Pixels> pixels;
        SDL_Texture* texture = nullptr;
        std::size_t first = 0, level = 0; // of its versions
        int row = 0;
    };
    SDL_Texture* newTexture(int width, int height, Uint32 format = SDL_PIXELFORMAT_ARGB8888) const;
    bool makeRoom();
    void show();

    std::shared_ptr<SdlScreen> screen_;
    Coming coming_;
    Vec2 size_;
    bool isGrey_;
    bool hasSmaller_ = false, usesSmaller_ = false;
};

} // namespace stage
