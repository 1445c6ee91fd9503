#include "stage/scene/Tween.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "stage/base/Log.h"
#include "stage/base/Path.h"
#include "stage/scene/Scheduler.h"
#include "stage/scene/World.h"

namespace stage {
namespace {

constexpr float Overshoot = 1.70158f, Pi = std::numbers::pi_v<float>;

float inBack(float t) { return t * t * ((Overshoot + 1) * t - Overshoot); }
float outBounce(float t) {
    constexpr float n = 7.5625f, d = 2.75f;
    if (t < 1 / d) return n * t * t;
    if (t < 2 / d) return n * (t - 1.5f / d) * (t - 1.5f / d) + 0.75f;
    if (t < 2.5f / d) return n * (t - 2.25f / d) * (t - 2.25f / d) + 0.9375f;
    return n * (t - 2.625f / d) * (t - 2.625f / d) + 0.984375f;
}
template <int Power> float inPower(float t) { return std::pow(t, float(Power)); }
float inSine(float t) { return 1 - std::cos(t * Pi / 2); }
float inExpo(float t) { return t <= 0 ? 0 : std::pow(2.f, 10 * t - 10); }
float outElastic(float t) {
    return t <= 0 ? 0 : t >= 1 ? 1 : std::pow(2.f, -10 * t) * std::sin((t * 10 - 0.75f) * 2 * Pi / 3) + 1;
}
template <float Forwards(float)> float reversed(float t) { return 1 - Forwards(1 - t); }
// The second half mirrors the first.
template <float In(float)> float both(float t) { return t < 0.5f ? In(t * 2) / 2 : 1 - In((1 - t) * 2) / 2; }

struct Curve {
    Ease ease;
    std::string_view name;
    float (*at)(float);
};
constexpr Curve curves[] = {
    {Ease::Linear, "linear", [](float t) { return t; }},
    {Ease::InQuad, "in-quad", inPower<2>},
    {Ease::OutQuad, "out-quad", reversed<inPower<2>>},
    {Ease::InOutQuad, "in-out-quad", both<inPower<2>>},
    {Ease::InCubic, "in-cubic", inPower<3>},
    {Ease::OutCubic, "out-cubic", reversed<inPower<3>>},
    {Ease::InOutCubic, "in-out-cubic", both<inPower<3>>},
    {Ease::InQuart, "in-quart", inPower<4>},
    {Ease::OutQuart, "out-quart", reversed<inPower<4>>},
    {Ease::InOutQuart, "in-out-quart", both<inPower<4>>},
    {Ease::InQuint, "in-quint", inPower<5>},
    {Ease::OutQuint, "out-quint", reversed<inPower<5>>},
    {Ease::InOutQuint, "in-out-quint", both<inPower<5>>},
    {Ease::InSine, "in-sine", inSine},
    {Ease::OutSine, "out-sine", reversed<inSine>},
    {Ease::InOutSine, "in-out-sine", both<inSine>},
    {Ease::InBack, "in-back", inBack},
    {Ease::OutBack, "out-back", reversed<inBack>},
    {Ease::InOutBack, "in-out-back", both<inBack>},
    {Ease::InBounce, "in-bounce", reversed<outBounce>},
    {Ease::OutBounce, "out-bounce", outBounce},
    {Ease::OutElastic, "out-elastic", outElastic},
    {Ease::InExpo, "in-expo", inExpo},
    {Ease::OutExpo, "out-expo", reversed<inExpo>},
};
static_assert(std::ranges::is_sorted(curves, {}, &Curve::ease) && std::size(curves) == std::size_t(Ease::OutExpo) + 1,
              "an ease is the number of its row");

float wayBetween(float from, float to) { return std::abs(to - from); }
float wayBetween(Vec2 from, Vec2 to) { return distance(from, to); }

// A movement from the value that `get` gives when it begins.
template <class Value, class Get, class Set> Tween change(Node& node, Value to, float seconds, Get get, Set set) {
    const auto begin = [&node, get, set, to](float& way) {
        way = wayBetween(get(node), to);
        return [&node, set, to, from = get(node)](float t) { set(node, mix(from, to, t)); };
    };
    return world().scheduler().add({node, seconds, begin});
}
// The same for one of the node's own values, by the names under which it is read and set.
template <auto Get, auto Set, class Value> Tween change(Node& node, Value to, float seconds) {
    return change(
        node, to, seconds, [](const Node& n) { return (n.*Get)(); }, [](Node& n, Value now) { (n.*Set)(now); });
}
// The same for one axis of such a value.
template <auto Get, auto Set, float Vec2::*Axis> Tween changeAxis(Node& node, float to, float seconds) {
    return change(
        node, to, seconds, [](const Node& n) { return (n.*Get)().*Axis; },
        [](Node& n, float now) {
            Vec2 both = (n.*Get)();
            both.*Axis = now;
            (n.*Set)(both);
        });
}

constexpr void (Node::*SetScale)(Vec2) = &Node::setScale;

// Swings on top of the placement, so that other movements of the same value go on underneath.
template <class Value>
Tween swing(Node& node, float seconds, Value Node::Swing::*value, std::function<Value(float)> offset) {
    const auto begin = [&node, value, offset](float&) {
        return [&node, value, offset, added = Value{}](float t) mutable {
            const Value next = t < 1 ? offset(t) : Value{};
            Node::Swing all = node.swing();
            all.*value = all.*value + next - std::exchange(added, next);
            node.setSwing(all);
        };
    };
    return world().scheduler().add({node, seconds, begin, true}).ease(Ease::Linear);
}
// How far out a punch is at 0..1 of its time.
float punched(float t, float seconds, int vibrato, float elasticity) {
    const float swings = std::max(2.f, std::round(float(vibrato) * seconds));
    const float wave = std::sin(t * swings * Pi);
    return (1 - t) * (wave < 0 ? wave * elasticity : wave);
}

} // namespace

float eased(Ease ease, float t) { return curves[std::size_t(ease)].at(t); }

Ease easeNamed(std::string_view name) {
    for (const Curve& curve : curves)
        if (curve.name == name) return curve.ease;
    if (!name.empty()) logOnce("There is no ease called \"" + std::string(name) + "\"");
    return Ease::OutQuad;
}

// ---- the handle

Tween& Tween::ease(Ease ease) { return state_->ease = ease, *this; }
Tween& Tween::ease(std::function<float(float)> curve) { return state_->curve = std::move(curve), *this; }
Tween& Tween::delay(float seconds) { return state_->delay = seconds, *this; }
Tween& Tween::loops(int times, bool back) { return state_->loops = times, state_->back = back, *this; }
Tween& Tween::atSpeed(float perSecond) { return state_->speed = perSecond, *this; }
Tween& Tween::onStart(std::function<void()> begun) { return state_->begun = std::move(begun), *this; }
Tween& Tween::then(std::function<void()> completed) { return state_->then = std::move(completed), *this; }
Tween& Tween::thenHide() {
    return then([node = state_->node] { node->setActive(false); });
}
Tween& Tween::thenDestroy() {
    return then([node = state_->node] { node->destroy(); });
}
Tween& Tween::named(std::string_view name) { return state_->name = name, *this; }
void Tween::stop() {
    if (state_) state_->over = true;
}
bool Tween::runs() const { return state_ && !state_->over && state_->node; }
void Tween::await_suspend(std::coroutine_handle<> waiting) {
    world().scheduler().suspend(waiting, {Wait::For::Condition, 0, [tween = *this] { return !tween.runs(); }});
}

// ---- the movements

Tween moveTo(Node& node, Vec2 to, float seconds) {
    return change<&Node::anchored, &Node::setAnchored>(node, to, seconds);
}
Tween moveXTo(Node& node, float to, float seconds) {
    return changeAxis<&Node::anchored, &Node::setAnchored, &Vec2::x>(node, to, seconds);
}
Tween moveYTo(Node& node, float to, float seconds) {
    return changeAxis<&Node::anchored, &Node::setAnchored, &Vec2::y>(node, to, seconds);
}
Tween moveLocalTo(Node& node, Vec2 to, float seconds) {
    return change<&Node::local, &Node::setLocal>(node, to, seconds);
}
Tween moveLocalXTo(Node& node, float to, float seconds) {
    return changeAxis<&Node::local, &Node::setLocal, &Vec2::x>(node, to, seconds);
}
Tween moveLocalYTo(Node& node, float to, float seconds) {
    return changeAxis<&Node::local, &Node::setLocal, &Vec2::y>(node, to, seconds);
}
Tween moveCanvasTo(Node& node, Vec2 to, float seconds) {
    return change<&Node::position, &Node::setPosition>(node, to, seconds);
}
Tween scaleTo(Node& node, Vec2 to, float seconds) { return change<&Node::scale, SetScale>(node, to, seconds); }
Tween scaleTo(Node& node, float to, float seconds) { return scaleTo(node, Vec2{to, to}, seconds); }
Tween growIn(Node& node, float seconds) {
    node.setActive(true);
    node.setScale(0);
    return scaleTo(node, 1, seconds).ease(Ease::OutBack);
}
Tween scaleXTo(Node& node, float to, float seconds) {
    return changeAxis<&Node::scale, SetScale, &Vec2::x>(node, to, seconds);
}
Tween scaleYTo(Node& node, float to, float seconds) {
    return changeAxis<&Node::scale, SetScale, &Vec2::y>(node, to, seconds);
}
Tween turnTo(Node& node, float to, float seconds) { return change<&Node::turn, &Node::setTurn>(node, to, seconds); }
Tween sizeTo(Node& node, Vec2 to, float seconds) { return change<&Node::size, &Node::setSize>(node, to, seconds); }
Tween fadeTo(Node& node, float to, float seconds) {
    return change<&Node::opacity, &Node::setOpacity>(node, to, seconds);
}

Tween moveAlong(Node& node, std::vector<Vec2> points, float seconds, Ride ride) {
    const auto begin = [&node, points = std::move(points), ride](float& way) mutable {
        points.insert(points.begin(), ride.local ? node.local() : node.anchored());
        const Path path = ride.straight ? Path(points) : Path::curved(points);
        way = path.length();
        return [&node, path, ride](float t) {
            ride.local ? node.setLocal(path.at(t)) : node.setAnchored(path.at(t));
            if (ride.turns && path.length() > 0) node.setTurn(path.heading(t, ride.ahead));
        };
    };
    return world().scheduler().add({node, seconds, begin});
}

Tween valueTo(Node& owner, float from, float to, float seconds, std::function<void(float)> set) {
    const auto begin = [=](float& way) {
        way = wayBetween(from, to);
        return [=](float t) { set(mix(from, to, t)); };
    };
    return world().scheduler().add({owner, seconds, begin});
}
Tween colorTo(Node& owner, Color from, Color to, float seconds, std::function<void(Color)> set) {
    return valueTo(owner, 0, 1, seconds, [=](float t) { set(mix(from, to, t)); });
}

Tween punchScale(Node& node, Vec2 by, float seconds, int vibrato, float elasticity) {
    return swing<Vec2>(node, seconds, &Node::Swing::scale,
                       [=](float t) { return by * punched(t, seconds, vibrato, elasticity); });
}
Tween punchMove(Node& node, Vec2 by, float seconds, int vibrato, float elasticity) {
    return swing<Vec2>(node, seconds, &Node::Swing::move,
                       [=](float t) { return by * punched(t, seconds, vibrato, elasticity); });
}
Tween punchTurn(Node& node, float degrees, float seconds, int vibrato, float elasticity) {
    return swing<float>(node, seconds, &Node::Swing::turn,
                        [=](float t) { return degrees * punched(t, seconds, vibrato, elasticity); });
}
Tween shakeMove(Node& node, Vec2 strength, float seconds, int vibrato) {
    // Each swing goes its own way; the directions are fixed when the shake begins.
    std::vector<Vec2> ways(std::size_t(std::max(2, int(float(vibrato) * seconds))) + 1);
    for (Vec2& way : ways) {
        const float angle = std::uniform_real_distribution<float>(0, 6.2832f)(world().decoration);
        way = strength * Vec2{std::cos(angle), std::sin(angle)};
    }
    ways.front() = ways.back() = {};
    return swing<Vec2>(node, seconds, &Node::Swing::move, [ways](float t) {
        const float at = t * float(ways.size() - 1);
        const auto i = std::min(std::size_t(at), ways.size() - 2);
        return mix(ways[i], ways[i + 1], at - float(i)) * (1 - t);
    });
}

void stopTweens(const Node& node, std::string_view name) { world().scheduler().stopTweens(node, name); }

} // namespace stage
