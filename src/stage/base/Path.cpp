#include "stage/base/Path.h"

#include <algorithm>
#include <numbers>

namespace stage {
namespace {
constexpr int PiecesOfCurve = 24; // straight ones, between two points
}

Path::Path(std::vector<Vec2> points) : points_(std::move(points)), reached_{0} {
    for (std::size_t i = 1; i < points_.size(); ++i)
        reached_.push_back(reached_.back() + distance(points_[i - 1], points_[i]));
}

Path Path::curved(const std::vector<Vec2>& given) {
    std::vector<Vec2> points; // a point that is given twice would make a loop
    std::ranges::unique_copy(given, std::back_inserter(points));
    const int last = int(points.size()) - 1;
    const auto point = [&](int i) { return points[std::size_t(std::clamp(i, 0, last))]; };
    std::vector<Vec2> fine;
    for (int i = 0; i < last; ++i) {
        const Vec2 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
        for (int piece = 0; piece < PiecesOfCurve; ++piece) {
            const float u = float(piece) / PiecesOfCurve;
            fine.push_back(b + (c - a + (a * 2 - b * 5 + c * 4 - d + (b * 3 - a - c * 3 + d) * u) * u) * (u / 2));
        }
    }
    fine.push_back(points.back());
    return Path(std::move(fine));
}

Vec2 Path::at(float part) const {
    const float way = std::max(0.f, part) * length();
    const auto next = std::size_t(std::ranges::upper_bound(reached_, way) - reached_.begin());
    if (next == points_.size()) return points_.back();
    return mix(points_[next - 1], points_[next], (way - reached_[next - 1]) / (reached_[next] - reached_[next - 1]));
}

float Path::heading(float part, float ahead) const {
    constexpr float Least = 0.002f; // at the very end, it is the way it came
    const float from = std::clamp(part, 0.f, 1 - Least);
    const Vec2 way = at(from + std::max(ahead, Least)) - at(from);
    return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
}

} // namespace stage
