// A text on a node, laid out in the node's rectangle.
#pragma once

#include <string>

#include "stage/scene/Component.h"
#include "stage/text/TextBlock.h"

namespace stage {

// Template attributes:
// - text: what stands there; or id: the text's name in the tables of the current language
// - look: plain (dark letters, the default), light (white ones) or thick (white, bold, dark edge, shadow)
// - size: "40" (a digit is 0.62 of it high); or fit: "20 44", as large as fits between the two
// - align: left, right, top, bottom, center and combinations such as "top left"
// - color; outline (the edge's colour); edge (its width, as a part of the size)
// - bold: "yes" or "no"; ink="yes" puts the letters' own shape into the middle, for digits on pieces
// - font: a family of Fonts.h, for texts in another language than the current one
class Text : public Component {
public:
    Text() { catchesTouches = true; }

    TextStyle style;

    // What is shown: letters and digits as the language writes them.
    const std::string& text() const { return block_.text(); }
    // What it means: numbers in Western digits, letters in the order of reading. Voices, answers and tests use this.
    const std::string& plain() const { return plain_; }
    void setText(std::string text);
    // Shows `shown`, which means `plain`.
    void setText(std::string shown, std::string plain);
    // The next setText of just this shown text will mean `plain`, for those who change digits before they set them.
    void willMean(std::string shown, std::string plain);
    // Lines that are already in order and broken: a right-to-left text. The width of the box breaks them no further.
    void setLines(std::string shown, std::string plain);

    // As it is laid out now.
    const TextBlock& block() const;

    // Called for every text with an id in its template; whoever has the tables registers here.
    using Label = void (*)(Text& text, const Attributes& attributes);
    static inline constinit Label label = nullptr;

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const Text&>(original); }
    void draw(Painter& painter, const Affine& place, Color tint) override;

private:
    mutable TextBlock block_;
    std::string plain_, expected_, expectedPlain_;
};

} // namespace stage
