// What a figure looks like: its parts, measures and colours, and how it is painted in a pose.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "stage/figure/FigureBrush.h"
#include "stage/figure/FigureStance.h"
#include "stage/figure/FigureText.h"

namespace stage {

class FigureLook {
public:
    // The files that the build writes beside the textures. What is wrong in them is added to the faults.
    FigureLook(const FigureFile& figure, std::span<const FigureFile> props, std::vector<std::string>& faults);

    // What the names of its clips begin with, such as "Tk"; empty if it has none.
    const std::string& prefix() const { return prefix_; }
    const FigureSheet& sheet() const { return sheet_; }
    // The index of a part or thing by its name, -1 if the figure has none of this name.
    int part(std::string_view name) const { return sheet_.part(name); }

    // How lively it is, times Tovik, and by what share of a beat it is ahead of him in a dance.
    float tempo() const { return tempo_; }
    const FigureBuild& build() const { return build_; }
    float phase() const { return phase_; }
    // From the ground to the top of the head with all that is on it, in the units of poses.
    float height() const { return tallness_; }
    // Its height in canvas units on a node of scale 1 at one of the places that its file lists; 0 for any other.
    float heightAt(std::string_view place) const;

    // Where a point of the body or the tip of a prop is, from the figure's feet. Nothing for an unknown name.
    std::optional<Vec2> point(std::string_view name, const FigurePose& pose, const FigureHands& things) const;

    // With one texture for each picture of the sheet, null where it is not loaded yet.
    void draw(Painter& painter, std::span<TextureRef> textures, const FigurePose& pose, const FigureHands& things,
              const Affine& place, Color tint) const;

private:
    // A part that is fixed to the head; one that lies nearer to the viewer moves further when the face turns.
    struct Feature {
        int part = -1;
        float x = 0, y = 0, depth = 0;
    };
    struct Ear : Feature {
        float turn = 30;
        bool bends = false;
    };
    struct Tail {
        int part = -1;
        float x = 0, y = 0, length = 0, start = 0, curl = 0;
    };
    // Parts are known by their names; a figure may lack any of them.
    struct Parts {
        int mane, beard, head, markings, muzzle, white, iris, lashes, cheek;
        int torso, belly, shirt, collar, bell;
        int arm, sleeve, leg, trouser, haunch, foot, footSide, sole;
        int shadow, spark;
        std::array<int, 9> hands; // by HandShape
    };
    // A prop at one moment, from the figure's feet.
    struct Placed {
        Affine frame;
        Vec2 tip;
    };
    using Places = std::array<Placed, std::tuple_size_v<decltype(FigureHands::props)>>;
    class Body; // paints one moment

    void read(std::string_view key, Words& words);
    void findParts();
    void readProps(const FigureFile& file, std::vector<std::string>& faults);
    Places placesOf(const FigureHands& things, const FigureStance& stance) const;

    void drawMane(FigureBrush& brush, int part, const FigurePose& pose, const Affine& skull) const;
    void drawHead(FigureBrush& brush, const FigurePose& pose, const Affine& skull) const;
    void drawEar(FigureBrush& brush, const FigurePose& pose, const Affine& skull, Side side) const;
    void drawEye(FigureBrush& brush, const FigurePose& pose, const Affine& socket, Side side) const;
    void drawBrow(FigureBrush& brush, const FigurePose& pose, const Affine& socket, Side side) const;
    void drawMouth(FigureBrush& brush, const FigurePose& pose, const Affine& face) const;

    FigureSheet sheet_;
    Parts parts_;
    int teeth_ = -1;       // that show in the open mouth
    Vec2 eye_ = {64, 152}; // the left one, from the chin
    float eyeSize_ = 1, browSize_ = 1;
    Ear ear_;
    Feature nose_;
    Tail tail_;
    std::vector<Feature> features_;
    FigureBuild build_;
    std::string prefix_;
    Color line_;
    float tallness_ = 680, tempo_ = 1, phase_ = 0;
    std::vector<std::pair<std::string, float>> places_;

    mutable FigureMesh mesh_; // kept, so that nothing is allocated for a frame
};

} // namespace stage
