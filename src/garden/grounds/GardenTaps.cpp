// What makes the garden's plants, toys, animals and sights answer a tap.
#include <algorithm>
#include <cmath>
#include <ranges>

#include "base/Chance.h"
#include "garden/AudioControlNewCC.h"
#include "garden/SpawnPartilcleControl.h"
#include "garden/stations/Station.h"
#include "stage/base/Reading.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::garden {
namespace {

constexpr float ShakeSeconds = 0.6f, Shakes = 2.5f, Tilt = 30, TwoPi = 6.2832f; // degrees for the whole of its size
constexpr float Fingertip = 70;

// A thing that answers a tap: it takes the `state` of its machine, or shakes by the part that it `gives`. It may have a
// `sound`, and let one of its `effects` fall `from` some point. What is part of a station rests while it is in use.
class AnswersTap : public Component {
public:
    void read(const Attributes& attributes) override {
        state_ = attributes.text("state");
        gives_ = attributes.number("gives", gives_);
        sound_ = attributes.text("sound");
        if (!sound_.empty()) sounds().find(sound_, attributes.pack()); // logs one that is missing
        from_ = attributes.pair("from");
        effects_ = wordsOf(attributes.text("effects"));
    }
    void created() override {
        scale_ = node().scale();
        turn_ = node().turn();
    }

    void answer() {
        if (const Station* station = node().getInParents<Station>(); station && !station->IsactivityFree()) return;
        if (state_.empty())
            shake();
        else
            node().need<Machine>().play(state_);
        if (!sound_.empty()) AudioControlNewCC::Instance().SetThemeBasedAudio(sound_);
        if (!effects_.empty()) SpawnPartilcleControl::Instance().show(anyForShow(effects_), node(), from_);
    }

private:
    void shake() {
        shaking_.stop();
        shaking_ = valueTo(node(), 0, 1, ShakeSeconds, [this](float part) {
                       const float away = std::sin(part * Shakes * TwoPi) * (1 - part) * (1 - part);
                       node().setScale({scale_.x * (1 + gives_ * away), scale_.y * (1 - gives_ * away)});
                       node().setTurn(turn_ + gives_ * Tilt * away);
                   }).ease(Ease::Linear);
    }

    Tween shaking_;
    Vec2 scale_; // at rest
    float turn_ = 0, gives_ = 0.08f;
    std::string state_, sound_;
    std::vector<std::string> effects_;
    Vec2 from_;
};

// Hands every tap that no friend, button or arrow takes to the topmost thing there that answers. Things need not catch
// touches for it: so a finger still reaches whoever stands behind a station, and scrolls the garden.
class GardenTaps : public Component {
public:
    void onClick(const Pointer& pointer) override {
        const Node* touched = world().nodeAt(pointer.position);
        if (!touched || (touched != &node() && !touched->getInParents<AnswersTap>())) return;
        for (const World::Painted& painted : std::views::reverse(world().paintOrder())) {
            if (!isAt(*painted.node, pointer.position)) continue;
            if (AnswersTap* thing = painted.node->getInParents<AnswersTap>()) return thing->answer();
        }
    }

private:
    // In its picture, whose corners are empty as a rule. Small animals are no smaller than a fingertip.
    static bool isAt(const Node& node, Vec2 point) {
        const Affine& place = node.toCanvas();
        if (place.determinant() == 0 || !node.get<Picture>()) return false;
        const Rect area = node.rect();
        const Vec2 off = place.inverse()(point) - area.middle();
        const float x = 2 * off.x / std::max(area.w, Fingertip), y = 2 * off.y / std::max(area.h, Fingertip);
        return x * x * x * x + y * y * y * y < 1;
    }
};

const ComponentType<AnswersTap> thing{"AnswersTap"};
const ComponentType<GardenTaps> taps{"GardenTaps"};

} // namespace
} // namespace abacoro::garden
