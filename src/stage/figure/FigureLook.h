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
    struct Scene; // all that is needed to paint one moment

    void read(std::string_view key, Words& words);
    void readProps(const FigureFile& file, std::vector<std::string>& faults);

    void drawThings(Scene& scene, FigureProp::Place place, bool behind) const;
    void drawShadow(Scene& scene) const;
    void drawTail(Scene& scene) const;
    void drawLegs(Scene& scene) const;
    void drawBody(Scene& scene) const;
    void drawShoulder(Scene& scene, Side side) const;
    void drawArm(Scene& scene, Side side) const;
    void drawArmShadow(Scene& scene, Side side) const;

    void drawHead(FigureBrush& brush, const FigurePose& pose, const Affine& skull) const;
    void drawEar(FigureBrush& brush, const FigurePose& pose, const Affine& skull, Side side) const;
    void drawEye(FigureBrush& brush, const FigurePose& pose, const Affine& face, Side side) const;
    void drawBrow(FigureBrush& brush, const FigurePose& pose, const Affine& face, Side side) const;
    void drawMouth(FigureBrush& brush, const FigurePose& pose, const Affine& face) const;

    FigureSheet sheet_;
    int mane_, head_, muzzle_, white_, iris_, cheek_, torso_, belly_, collar_, arm_, leg_, foot_, shadow_;
    std::array<int, 5> hands_; // by HandShape
    int teeth_ = -1;           // that always show below the lip
    Ear ear_;
    Feature nose_;
    Tail tail_;
    std::vector<Feature> features_;
    FigureProportions proportions_;
    std::string prefix_;
    Color line_;
    float tallness_ = 680;
    std::vector<std::pair<std::string, float>> places_;

    mutable FigureMesh mesh_; // kept, so that nothing is allocated for a frame
};

} // namespace stage
