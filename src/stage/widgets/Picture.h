// A picture of the content on a node.
#pragma once

#include <string>

#include "stage/paint/Painter.h"
#include "stage/scene/Component.h"

namespace stage {

// Template attributes: image, tint, fit (stretch, inside, cover, tile), slice (border in canvas units that keeps its
// size while the rest stretches), fill (0..1) with fillfrom (left, right, bottom, top), grey="yes", touches="no". A
// node without a size of its own takes that of the picture. Far off the screen it holds no pixels.
class Picture : public Component {
public:
    enum class Fit { Stretch, Inside, Cover, Tile };

    Picture() { catchesTouches = true; }
    const std::string& image() const { return image_; }
    void setImage(std::string_view path); // empty: paints plain colour
    Vec2 imageSize() const;               // in canvas units
    void takeImageSize();                 // gives it to the node

    Color tint;
    Fit fit = Fit::Stretch;
    float slice = 0;
    float fill = 1;
    Vec2 offset; // moves tiles to the left and down, counted in tiles: a belt that runs
    // Without its colours, as what is still locked.
    bool isGrey() const { return isGrey_; }
    void setGrey(bool on);

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const Picture&>(original); }
    void deactivated() override { texture_.reset(); }
    void draw(Painter& painter, const Affine& place, Color color) override;

private:
    void drawSliced(Painter& painter, const Rect& area, const Affine& place, Color color);
    void drawTiled(Painter& painter, const Rect& area, const Affine& place, Color color);
    bool fetch(Painter& painter, const Rect& onCanvas); // whether there is something to draw
    bool isThere() const;
    std::string image_, fillFrom_ = "left";
    bool isMissing_ = false, isGrey_ = false;
    TextureRef texture_;
};

} // namespace stage
