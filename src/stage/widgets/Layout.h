// Puts children in order. Switched off, a layout leaves them where they are.
#pragma once

#include <span>

#include "stage/scene/Event.h"

namespace stage {

// Shown children in rows from the upper left, each with its own size, or all in cells of one size. Template attributes:
// columns (0: one row, 1: one column), gap ("10 20"), cell, align (left, middle, right: of the rows),
// reversed="yes" (each row runs from right to left), inset (one number, or "left top right bottom"), fit (x, y, both:
// the node takes the size of what is in it).
class Arrangement : public Component {
public:
    int columns = 0;
    Vec2 gap, cell;
    float align = 0.5f;
    bool reversed = false;
    struct Inset {
        float left = 0, top = 0, right = 0, bottom = 0;
    } inset;
    bool fitsWidth = false, fitsHeight = false;

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const Arrangement&>(original); }
    // Runs by itself before drawing; whoever needs the places sooner calls it.
    void arrange() override;

private:
    using Row = std::span<Node* const>;
    Vec2 sizeOf(const Node& child) const;
    Vec2 sizeOf(Row row) const;
    Row row(std::size_t first) const; // of the shown children; empty behind the last
    void fit();
    void place(Row row, Vec2 leftMiddle) const;
    std::vector<Node*> shown_; // only valid while arranging; kept so that no frame allocates
};

// Moves its child "Content" under a finger. Vertical position 1 is the top, horizontal 0 the left end. An inner view
// that cannot move the way of the finger hands the drag to the next one outside. The mouse wheel moves the view under
// the mouse.
class ScrollView : public Component {
public:
    ScrollView() { catchesTouches = true; }
    // For every change, whoever made it; a listener may set the position again.
    Event<Vec2> changed;
    bool horizontal = false, vertical = true;

    Vec2 position() const;
    void setPosition(Vec2 position);
    void stopMoving() { speed_ = {}; } // what is left of a fling
    Vec2 shownPart() const;            // of the content's width and height, up to 1

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;
    void created() override;
    void frame() override;
    void onDown(const Pointer&) override { speed_ = {}; }
    void onBeginDrag(const Pointer& pointer) override;
    void onDrag(const Pointer& pointer) override;
    void onEndDrag(const Pointer& pointer) override;

private:
    Vec2 room() const; // how far the content can move
    void moveContent(Vec2 offset);
    void followWheel();
    Child<Node> content_{this, "Content"};
    Ref<ScrollView> outer_;
    Vec2 offset_, speed_; // of the content from its upper left place
    Vec2 moved_;          // by the finger since the last frame
    bool held_ = false;
};

} // namespace stage
