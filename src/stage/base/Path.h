// A way through points, measured, so that it can be travelled at an even speed.
#pragma once

#include <vector>

#include "stage/base/Geometry.h"

namespace stage {

class Path {
public:
    // Straight from point to point; there is at least one.
    explicit Path(std::vector<Vec2> points);
    // In smooth curves through the points.
    static Path curved(const std::vector<Vec2>& points);

    float length() const { return reached_.back(); }
    // After that part of the length, 0 to 1; beyond, it stays at the ends.
    Vec2 at(float part) const;
    // In degrees, towards the place that lies `ahead` (a part of the length) further on.
    float heading(float part, float ahead) const;

private:
    std::vector<Vec2> points_;
    std::vector<float> reached_; // the length up to each point
};

} // namespace stage
