// Many small pictures in motion: confetti, sparks, smoke, trails. An effect is a template with one of these components
// for each kind of piece in it:
//
//     <Particles picture="star" burst="24" speed="200 420" direction="0 360" gravity="-500"
//                life="0.6 1.1" size="18 34" grow="0 1 0" colors="#ffd23f #ff8fab" glow="yes"/>
//
// When        burst      how many come at once; `every` seconds again, `times` in all (0: for ever)
//             rate       how many come each second; `during` so many seconds (0: for ever)
//             start      seconds before anything comes
// Where       area       they begin anywhere in a rectangle of this size around the node's pivot
//             ring       so far out from there, in the direction in which they fly
//             together   "yes": all of one burst begin at the same place and have the same colour
//             stay       "yes": they keep their place on the screen while the node moves on (trails)
// Motion      speed, direction (degrees, 90 is up), gravity, drag (how soon the air stops them), sway (how far to
//             each side, how often a second)
// Looks       picture    one or more, separated by blanks; those of "Texture/Particles/" by their mere name
//             size       of the longer side
//             colors     one is picked for each
//             grow       what its size is multiplied with over its life, in any number of steps; opacity likewise
//             turn       degrees; spin: degrees each second
//             flutter    how often a second a piece of paper turns over
//             glow       "yes": shines
// Two numbers mean: anything between them. Distances are canvas units.
#pragma once

#include <string>
#include <vector>

#include "stage/paint/Painter.h"
#include "stage/scene/Component.h"

namespace stage {

// A piece is nothing but its number: where it is and how it looks follows from that and from the time. So an effect
// costs next to nothing while nobody looks.
class Particles : public Component {
public:
    // From the beginning, as when it is hidden and shown.
    void restart();
    // Nothing is left and nothing will come any more.
    bool isOver() const;

    // Changes every piece's colour and size.
    Color tint;
    float enlarged = 1;

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const Particles&>(original); }
    void activated() override { restart(); }
    void deactivated() override { textures_.clear(); }
    void animate(float seconds) override;
    void draw(Painter& painter, const Affine& place, Color tint) override;

protected:
    // What the pieces look like; asked once each time the effect is shown.
    virtual std::vector<TextureRef> looks(Painter& painter) const;

private:
    struct Range {
        float least = 0, most = 0;
    };
    struct Birth {
        unsigned number;
        float time;
        Affine place;
    };
    struct Dice;

    static Range range(const Attributes& attributes, const char* name, Range fallback);
    void drawOne(unsigned number, unsigned group, float age, const Affine& place, Color shade,
                 std::vector<std::vector<Vertex>>& sheets) const;
    template <class Visit> void eachAlive(Visit visit) const;

    std::vector<std::string> pictures_;
    std::vector<Color> colors_;
    std::vector<float> grow_, opacity_;
    int burst_ = 0, times_ = 1;
    float every_ = 0, rate_ = 0, during_ = 0, start_ = 0;
    Vec2 area_, sway_;
    float ring_ = 0, gravity_ = 0, drag_ = 0;
    Range life_, speed_, direction_, size_, turn_, spin_, flutter_;
    bool together_ = false, stay_ = false, glow_ = false;

    unsigned seed_ = 0;
    float time_ = 0;            // seconds since the start
    std::vector<Birth> births_; // of pieces that keep their place
    std::vector<TextureRef> textures_;
};

} // namespace stage
