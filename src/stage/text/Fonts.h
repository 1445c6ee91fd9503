// The letters of the app. A family is a list of font files; each letter is drawn by the first of them that has it, so
// that one line may mix scripts. Families stand in "Fonts/families.txt":
//
//     common = Baloo.ttf Thai.ttf*0.85     the files in order; "*0.85" draws the letters of one smaller
//     common bold = BalooBold.ttf          for bold letters; the plain ones follow
//     Japanese = Asian.ttc:0               the first font of a collection; those of "common" follow
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/base/Geometry.h"

namespace stage {

// Letters joined, ordered and placed as their script asks. All measures are parts of the text size.
struct Glyph {
    std::uint32_t id;     // in its font
    std::uint32_t letter; // the letter it begins with, counted from the start of the run
    Vec2 place;           // from the start of the run, on the base line
};

// Letters of one font in a row, ready to be painted.
struct GlyphRun {
    std::vector<Glyph> glyphs;
    float width = 0;
    float top = 0, bottom = 0; // of the ink, from the base line up
};

// How much of each pixel is covered: rows from the top.
struct Mask {
    int width, height;
    std::vector<std::uint8_t> covered;
    Mask(int w, int h) : width(w), height(h), covered(std::size_t(w) * std::size_t(h)) {}
};

// One font file. It tells which letters it has, sets them in a row, and paints such a row into a mask.
class Font {
public:
    // Null if the file is missing or broken; that is logged.
    static std::unique_ptr<Font> open(const std::string& file, int index, float scale);
    ~Font();

    bool has(char32_t letter) const;
    // Always from left to right: right-to-left texts arrive in the order in which they are seen. Letters look as they
    // do in that language; without one, in that of the app.
    GlyphRun shape(std::u32string_view letters, const std::string& language = {}) const;
    // Paints the run into the mask, `start` being its beginning on the base line, in pixels, y down. With a border
    // only the letters' edges are painted, so many pixels to both sides.
    void paint(const GlyphRun& run, Vec2 start, float pixelsPerEm, bool slanted, float border, Mask& mask) const;

private:
    Font();
    struct Inside;
    std::unique_ptr<Inside> in_;
};

// Fonts that write a text together: each letter is drawn by the first that has it.
class FontFamily {
public:
    // The font that draws this letter. If none has it, the first one, which draws a box.
    // Null if there is no font at all.
    std::shared_ptr<const Font> fontFor(char32_t letter) const;

private:
    friend class Fonts;
    struct File;
    std::vector<std::shared_ptr<File>> files_;
};

// Gives out the families by name. They stay good until other content is opened; whoever keeps one compares `edition`.
class Fonts {
public:
    // An unknown or empty name gives the common family.
    static const FontFamily& family(std::string_view name, bool bold);
    // Grows when other content was opened, or the app speaks another language. Texts have to be set anew then.
    static int edition();
    // A code such as "UR": a language may have letters and digits of its own shape, such as the 4, 6 and 7 of Urdu.
    static void setLanguage(const std::string& code);
    // Closes the files that no text is set in just now. The next letter that needs one opens it again.
    static void closeUnused();

private:
    static void reload();
};

} // namespace stage
