// What a figure looks like: the parts on its one texture, its measures and colours, and how a pose of it is painted.
#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "stage/FigurePose.h"
#include "stage/Painter.h"

namespace stage {

class FigureLook {
public:
    // The text that the build writes beside the texture.
    explicit FigureLook(std::string_view text);

    // The index of a part or prop by its name, -1 if the figure has none of this name.
    int part(std::string_view name) const;

    // From the ground to the top of the head with all that is on it, in the units of poses.
    float height() const { return tallness; }
    // Its height in canvas units on a node of scale 1 at one of the places that its file lists; 0 for any other.
    float heightAt(std::string_view place) const;

    // Gives back where the hands are, in the coordinates that `place` leads to.
    std::array<Vec2, 2> draw(Painter& painter, const TextureRef& texture, const FigurePose& pose,
                             const FigureHands& hands, const Affine& place, Color tint) const;

private:
    struct Part {
        std::string name;
        Rect pixels; // on the texture, y down
        Rect box;    // around the joint, y down
    };
    // A part that is fixed to the head; a high one moves more when the face turns.
    struct Feature {
        int part = -1;
        float x = 0, y = 0, depth = 0;
    };
    struct Tail {
        int part = -1;
        float x = 0, y = 0, length = 0, start = 0, curl = 0;
    };
    class Brush;

    void drawLegs(Brush& brush, const FigurePose& pose, const Affine& pelvis) const;
    void drawBody(Brush& brush, const FigurePose& pose, Vec2 neck, Vec2 hips) const;
    void drawHead(Brush& brush, const FigurePose& pose, const Affine& head) const;
    void drawEye(Brush& brush, const FigurePose& pose, const Affine& head, Side side) const;
    void drawMouth(Brush& brush, const FigurePose& pose, const Affine& head) const;
    void drawTail(Brush& brush, const FigurePose& pose, const Affine& pelvis) const;

    std::vector<Part> parts;
    std::vector<Feature> features;
    int mane, head, muzzle, white, iris, cheek, stroke, solid, torso, belly, collar, armPart, leg, footPart, ground;
    std::array<int, 5> handParts; // by HandShape
    int teethPart = -1;
    Feature ear, nose;
    float earTurn = 30;
    bool earBends = false;
    Tail tail;
    float tallness = 680;
    std::vector<std::pair<std::string, float>> places;
    float headSize = 1, bodyWidth = 1, armLength = 1, legLength = 1;
    Color middleFur, darkFur, line; // the shades are what the light fur is multiplied with
    mutable std::vector<Vertex> vertices;
    mutable std::vector<int> indices;
};

} // namespace stage
