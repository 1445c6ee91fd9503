// Films a script with the stage's own figures and pictures. tools/story calls it:
//     studio fingerprint SCRIPT - PACK...       prints a number that changes when the film would
//     studio stills SCRIPT FOLDER PACK...       a picture of every second
//     studio film SCRIPT FILE.mp4 PACK...
// The packs are folders of built content, beside the app's own.
#include <filesystem>
#include <fstream>
#include <future>
#include <iostream>

#include <malloc.h>

#include "Director.h"
#include "Fingerprint.h"
#include "Mp4Writer.h"
#include "stage/base/Log.h"
#include "stage/device/Resources.h"
#include "stage/figure/FigureCurves.h"
#include "stage/paint/SdlPainter.h"
#include "stage/scene/World.h"

namespace abacoro::studio {
namespace {

// The fingerprint knows what is filmed, not how: raise this after a change to blending, mixing or encoding.
constexpr int Edition = 2;
constexpr float CircleRim = 14, RimSoftness = 2; // pixels

float pixelsPerUnit() { return Width / world().canvasSize().x; }

Bitmap::Pixel blended(Bitmap::Pixel from, Bitmap::Pixel to, float t) {
    return {std::uint8_t(mix(from.r, to.r, t)), std::uint8_t(mix(from.g, to.g, t)), std::uint8_t(mix(from.b, to.b, t))};
}

// Both let `picture` take the place of `before`, by this share.
void shineThrough(Bitmap& picture, const Bitmap& before, float share) {
    for (int y = 0; y < Height; ++y)
        for (int x = 0; x < Width; ++x) picture.at(x, y) = blended(before.at(x, y), picture.at(x, y), share);
}

void openAsCircle(Bitmap& picture, const Bitmap& before, float share) {
    constexpr Bitmap::Pixel White;
    const Vec2 middle{Width / 2.f, Height / 2.f};
    const float radius = share * (length(middle) + CircleRim + RimSoftness);
    for (int y = 0; y < Height; ++y)
        for (int x = 0; x < Width; ++x) {
            const Vec2 off = Vec2{float(x), float(y)} - middle;
            const float inside = radius - std::sqrt(off.x * off.x + off.y * off.y);
            Bitmap::Pixel& pixel = picture.at(x, y);
            pixel = inside < CircleRim ? blended(before.at(x, y), White, smooth(inside / RimSoftness))
                                       : blended(White, pixel, smooth((inside - CircleRim) / RimSoftness));
        }
}

Bitmap photograph(SdlPainter& painter, const Director::View& view) {
    const auto pictureOf = [&](Node& shot) {
        auto picture = painter.apart(Width, Height, pixelsPerUnit(), [&](Painter& p) { world().drawAlone(p, shot); });
        if (!picture) throw std::runtime_error(std::string("nothing could be drawn: ") + SDL_GetError());
        return std::move(*picture);
    };
    Bitmap picture = pictureOf(view.shot);
    if (view.before)
        (view.isCircle ? openAsCircle : shineThrough)(picture, pictureOf(*view.before), smooth(view.share));
    return picture;
}

void printFingerprint(const Script& script, const std::string&) {
    Director director(script);
    Fingerprint print({Width, Height}, pixelsPerUnit());
    while (director.advance()) {
        const Director::View view = director.view();
        print.add(view.isCircle ? -view.share : view.share);
        world().drawAlone(print, view.shot);
        if (view.before) world().drawAlone(print, *view.before);
    }
    if (script.music) print.addFile(script.music->path);
    for (const Heard& one : script.heard) {
        print.add(one.time);
        print.addFile(one.clip->path);
    }
    std::cout << Edition << ' ' << print.sum() << '\n';
}

void takeStills(const Script& script, const std::string& folder) {
    SdlPainter painter;
    Director director(script);
    while (director.advance()) {
        if (director.frame() % FramesPerSecond != 0) continue;
        const std::string second = std::to_string(1000 + director.frame() / FramesPerSecond).substr(1);
        std::ofstream file(folder + "/" + second + ".jpg", std::ios::binary);
        if (!(file << photograph(painter, director.view()).jpg(90).value_or("")))
            throw std::runtime_error(folder + " cannot be written to");
    }
}

void film(const Script& script, const std::string& file) {
    Mp4Writer writer(file, soundtrackOf(script));
    SdlPainter painter;
    // The painter has large blocks given back at once, to keep the app small. Here every frame needs them again.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    Director director(script);
    std::future<void> writing; // one picture is encoded while the next is drawn
    while (director.advance()) {
        Bitmap picture = photograph(painter, director.view());
        if (writing.valid()) writing.get();
        writing = std::async(std::launch::async, [&writer, picture = std::move(picture)] { writer.add(picture); });
    }
    writing.get();
    writer.finish();
}

const std::map<std::string, void (*)(const Script&, const std::string&)> Jobs{
    {"fingerprint", printFingerprint}, {"stills", takeStills}, {"film", film}};

int run(const std::vector<std::string>& words) {
    if (words.size() < 3 || !Jobs.contains(words[0]))
        throw std::runtime_error("studio fingerprint|stills|film SCRIPT TARGET PACK...");
    if (!Resources::open()) return 1;
    for (const std::filesystem::path pack : std::span(words).subspan(3)) {
        if (!Resources::openPack(pack.filename(), pack)) return 1;
        sounds().open(pack.filename().string());
    }
    const int loggedBefore = logCount();
    Jobs.at(words[0])(Script::read(words[1]), words[2]);
    return logCount() > loggedBefore; // a picture or a clip was missing
}

} // namespace
} // namespace abacoro::studio

int main(int count, char** words) try {
    return abacoro::studio::run({words + 1, words + count});
} catch (const std::exception& fault) {
    std::cerr << fault.what() << '\n';
    return 1;
}
