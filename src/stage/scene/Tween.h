// Values that move over time:
//
//     scaleTo(node(), 1.2f, 0.3f).ease(Ease::OutBack).then([this] { shine(); });
//     co_await moveTo(*piece, home, 0.4f).delay(0.1f);
//
// A tween outlives the hiding of its node and ends with the node's destruction. Two tweens of one value both run to
// their end and both complete; while they overlap, the one started later sets the value. Each axis is a value of its
// own. Only stopping ends a tween early, and then it does not complete.
#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "stage/base/Geometry.h"
#include "stage/base/Object.h"

namespace stage {

class Node;

enum class Ease {
    Linear,
    InQuad,
    OutQuad,
    InOutQuad, // OutQuad is the default, everywhere
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InSine,
    OutSine,
    InOutSine,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    OutElastic,
    InExpo,
    OutExpo,
};
float eased(Ease ease, float t);
// By its name in templates and machines: "out-back".
Ease easeNamed(std::string_view name);

struct TweenState;

// A running movement: says how it runs, stops it, or waits for its end. It goes on when nobody holds this any more.
class Tween {
public:
    explicit Tween(std::shared_ptr<TweenState> state) : state_(std::move(state)) {}
    Tween() = default;

    Tween& ease(Ease ease);
    Tween& ease(std::function<float(float)> curve);
    Tween& delay(float seconds);
    // How often it runs, -1 for ever; with `back` every second pass goes backwards.
    Tween& loops(int times, bool back = false);
    // Takes as long as the way needs at so many units (or degrees) a second, whatever seconds it was given.
    Tween& atSpeed(float perSecond);
    // Called in the first frame in which it moves, after its delay.
    Tween& onStart(std::function<void()> begun);
    Tween& then(std::function<void()> completed);
    Tween& thenHide(); // the node that has moved
    Tween& thenDestroy();
    Tween& named(std::string_view name); // for stopTweens

    void stop(); // where it is; does not complete
    bool runs() const;

    // A routine waits until the tween has ended, completed or not.
    bool await_ready() const { return !runs(); }
    void await_suspend(std::coroutine_handle<> waiting);
    void await_resume() const {}

private:
    std::shared_ptr<TweenState> state_;
};

// Positions: anchored, local (from the parent's pivot), or on the canvas.
Tween moveTo(Node& node, Vec2 anchored, float seconds);
Tween moveXTo(Node& node, float anchored, float seconds);
Tween moveYTo(Node& node, float anchored, float seconds);
Tween moveLocalTo(Node& node, Vec2 local, float seconds);
Tween moveLocalXTo(Node& node, float local, float seconds);
Tween moveLocalYTo(Node& node, float local, float seconds);
Tween moveCanvasTo(Node& node, Vec2 onCanvas, float seconds);
// From where it is through all the points, equally fast on every stretch: moveAlong(sled, hill, 5, {.turns = true}).
struct Ride {
    bool straight = false; // from point to point, instead of in smooth curves
    bool local = false;    // the points are local, instead of anchored
    bool turns = false;    // the rider, who faces right, leans with the slope
    float ahead = 0.01f;   // the part of the way that a turning rider looks ahead
};
Tween moveAlong(Node& node, std::vector<Vec2> points, float seconds, Ride ride = {});
Tween scaleTo(Node& node, Vec2 scale, float seconds);
Tween scaleTo(Node& node, float scale, float seconds);
Tween scaleXTo(Node& node, float scale, float seconds);
Tween scaleYTo(Node& node, float scale, float seconds);
Tween growIn(Node& node, float seconds); // shows it: from nothing, a little too large, to its true size
Tween turnTo(Node& node, float degrees, float seconds);
Tween sizeTo(Node& node, Vec2 size, float seconds);
Tween fadeTo(Node& node, float opacity, float seconds); // with everything below it

// Any value through a setter; it starts from `from`.
Tween valueTo(Node& owner, float from, float to, float seconds, std::function<void(float)> set);
Tween colorTo(Node& owner, Color from, Color to, float seconds, std::function<void(Color)> set);

// Out and back again in shrinking swings around the present value, also when stopped. `vibrato` is how many swings,
// `elasticity` 0..1 how far it swings past the present value.
Tween punchScale(Node& node, Vec2 by, float seconds, int vibrato = 10, float elasticity = 1);
Tween punchMove(Node& node, Vec2 by, float seconds, int vibrato = 10, float elasticity = 1);
Tween punchTurn(Node& node, float degrees, float seconds, int vibrato = 10, float elasticity = 1);
Tween shakeMove(Node& node, Vec2 strength, float seconds, int vibrato = 10);

// All tweens of a node, or only those of that name.
void stopTweens(const Node& node, std::string_view name = {});

} // namespace stage
