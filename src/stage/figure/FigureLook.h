// What a figure looks like: its parts, measures and colours, and how it is painted in a pose.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "stage/figure/FigureBrush.h"
#include "stage/figure/FigureStance.h"

namespace stage {

class FigureLook {
public:
    // The text that the build writes beside the texture.
    explicit FigureLook(std::string_view text);

    // The index of a part or thing by its name, -1 if the figure has none of this name.
    int part(std::string_view name) const { return sheet_.part(name); }

    // From the ground to the top of the head with all that is on it, in the units of poses.
    float height() const { return tallness_; }
    // Its height in canvas units on a node of scale 1 at one of the places that its file lists; 0 for any other.
    float heightAt(std::string_view place) const;

    // Gives back where the hands are, from the figure's feet, in the units of poses.
    std::array<Vec2, 2> draw(Painter& painter, const TextureRef& texture, const FigurePose& pose,
                             const FigureHands& hands, const Affine& place, Color tint) const;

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

    void read(std::string_view key, class Words& words);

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
    Color line_;
    float tallness_ = 680;
    std::vector<std::pair<std::string, float>> places_;

    mutable FigureMesh mesh_; // kept, so that nothing is allocated for a frame
};

} // namespace stage
