// Draws into a window, or into a picture of any size where there is no display.
#pragma once

#include <SDL.h>

#include <functional>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "stage/paint/Bitmap.h"
#include "stage/paint/Painter.h"
#include "stage/paint/Textures.h"

namespace stage {

struct SdlScreen;
class SdlPicture;

// Pictures are read on other threads. One that is drawn before it is ready is waited for, but all of them together
// hold up a frame by only a few hundredths of a second; what is later still appears in one of the next frames.
class SdlPainter : public Painter {
public:
    // A window that is already open. The painter closes it with the last texture.
    // Without one, everything is drawn into a picture in memory, which needs no display.
    explicit SdlPainter(SDL_Window* window = nullptr);
    ~SdlPainter() override;
    SdlPainter(const SdlPainter&) = delete;
    SdlPainter& operator=(const SdlPainter&) = delete;

    // Starts a frame of so many pixels. `scale` is the number of pixels of one canvas unit.
    void begin(int width, int height, float scale, Color background = {0, 0, 0, 1});
    // Shows the frame.
    void end();
    // Waits until everything is really drawn; the graphics library only notes it down at first.
    void finish();
    // What has been drawn since `begin`, as a PNG file. False (and a log line) if it cannot be written.
    bool save(const std::string& file);
    // Between two frames: draws on a white sheet of its own, with every picture waited for.
    std::optional<Bitmap> apart(int width, int height, float scale, const std::function<void(Painter&)>& draw);

    // Waits for every picture, however long it takes: for pictures that somebody will look at.
    void setPatient(bool on) { patient_ = on; }
    // Begins to read a picture that will be shown soon and keeps it for a few seconds.
    void prefetch(std::string_view path);
    // How often the graphics library was called for the last frame.
    int calls() const { return lastCalls_; }

    Affine toPixels() const override { return {scale_, 0, 0, -scale_, width_ / 2.f, height_ / 2.f}; }
    Rect view() const override;
    TextureRef picture(std::string_view path) override;
    TextureRef greyPicture(std::string_view path) override;
    TextureRef pixels(int width, int height, std::span<const std::uint8_t> rgba) override;
    TextureRef movingPixels(TextureRef before, int width, int height, std::span<const std::uint8_t> rgba) override;
    void triangles(const TextureRef& texture, std::span<const Vertex> corners, std::span<const int> indices) override;
    void quad(const TextureRef& texture, const Rect& source, const Rect& target, const Affine& place,
              Color tint = {}) override;
    void clip(const Rect& area) override;
    void unclip() override;
    void glow(bool on) override { glowing_ = on; }

private:
    // How triangles are drawn. Those that follow one another in the same way are drawn in one go.
    struct Way {
        std::shared_ptr<SdlPicture> picture;
        bool isSolid = false;  // nothing shines through, so that the graphics library can leave out what is behind
        bool isShrunk = false; // needs the smaller versions of the picture, which take longer to look up

        bool operator==(const Way&) const = default;
    };
    void add(const Way& way, std::span<const Vertex> corners, std::span<const int> order);
    void addQuad(const Way& way, const Rect& source, const Rect& target, const Affine& place, Color tint);
    void addUpright(const Way& way, const Rect& source, const Rect& target, const Affine& place, Color tint);
    void addSeamed(const Way& way, const Rect& source, const Rect& target, const Affine& place, Color tint);
    TextureRef load(std::string_view path, bool grey);
    void clear(int width, int height, float scale, Color background);
    void wipe(Color background);
    void flush();
    void applyClip();
    bool prepare(SdlPicture& picture);
    void readAhead();

    std::shared_ptr<SdlScreen> screen_;
    PictureLoader loader_;
    std::unordered_map<std::string, std::weak_ptr<SdlPicture>> known_, knownGrey_;
    std::set<std::string> missing_; // asked for once, logged once
    std::vector<std::weak_ptr<SdlPicture>> expected_;
    std::vector<std::pair<Uint32, TextureRef>> prefetched_;

    // What is drawn together.
    Way current_;
    std::vector<SDL_Vertex> corners_;
    std::vector<int> indices_;
    std::vector<SDL_Rect> clips_;
    SDL_Rect clipped_{}; // what the next flush is clipped to

    int width_ = 0, height_ = 0;
    float scale_ = 1;       // pixels for each canvas unit
    float patience_ = 0;    // seconds left in this frame
    bool hasDrawn_ = false; // anything, ever
    bool isBehind_ = false; // a picture was left out of the last frame
    bool drawsInMemory_ = false, patient_ = false, glowing_ = false;
    int nowCalls_ = 0, lastCalls_ = 0;
};

} // namespace stage
