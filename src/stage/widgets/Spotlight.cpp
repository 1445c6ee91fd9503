// Darkens everything that was painted before it, except for the rectangle of its own node:
//
//     <node name="maskContainer" size="270 110"><Spotlight round="40" soft="24" color="#10183CB8"/></node>
//
// `round` is the radius of the corners, `soft` the width of the edge around the light. It catches no touches.
#include <algorithm>
#include <array>

#include "stage/paint/Painter.h"
#include "stage/scene/Template.h"

namespace stage {
namespace {

class Spotlight : public Component {
public:
    void read(const Attributes& attributes) override {
        round_ = attributes.number("round", round_);
        soft_ = attributes.number("soft", soft_);
        color_ = attributes.color("color", color_);
    }

    // Rays go out from the rim of the light: through the soft edge, and on beyond the screen.
    void draw(Painter& painter, const Affine& place, Color tint) override {
        constexpr int Steps = 12, Rays = 4 * (Steps + 1); // around one corner, around all
        constexpr float Beyond = 4000;
        const Rect light = place.around(node().rect());
        const float shortest = std::min(light.w, light.h) / 2;
        const float radius = std::min(round_ * std::hypot(place.a, place.b), shortest),
                    soft = std::min(soft_, shortest);
        const Color dark = color_ * tint;
        const auto ray = [&](int number) {
            constexpr Vec2 corners[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}};
            const int corner = number % Rays / (Steps + 1), step = number % (Steps + 1);
            const Vec2 way = Affine::placed({}, 90 * (float(corner) + float(step) / Steps))({1, 0});
            const Vec2 rim =
                light.middle() + (light.size() / 2 - Vec2{radius, radius}) * corners[corner] + way * radius;
            return std::array<Vertex, 3>{
                {{rim, {}, dark.faded(0)}, {rim + way * soft, {}, dark}, {rim + way * Beyond, {}, dark}}};
        };
        for (int number = 0; number < Rays; ++number) {
            const auto one = ray(number), next = ray(number + 1);
            painter.triangles(nullptr, std::array{one[0], one[1], one[2], next[0], next[1], next[2]},
                              std::array{0, 1, 4, 0, 4, 3, 1, 2, 5, 1, 5, 4});
        }
    }

private:
    float round_ = 1000, soft_ = 20;
    Color color_{0.06f, 0.09f, 0.24f, 0.72f};
};
const ComponentType<Spotlight> type{"Spotlight"};

} // namespace
} // namespace stage
