#include "stage/scene/Tween.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "stage/base/Log.h"
#include "stage/scene/Scheduler.h"
#include "stage/scene/World.h"

namespace stage {
namespace {

constexpr float Overshoot = 1.70158f;

float inBack(float t) { return t * t * ((Overshoot + 1) * t - Overshoot); }
float outBounce(float t) {
    constexpr float n = 7.5625f, d = 2.75f;
    if (t < 1 / d) return n * t * t;
    if (t < 2 / d) return n * (t - 1.5f / d) * (t - 1.5f / d) + 0.75f;
    if (t < 2.5f / d) return n * (t - 2.25f / d) * (t - 2.25f / d) + 0.9375f;
    return n * (t - 2.625f / d) * (t - 2.625f / d) + 0.984375f;
}
// The second half mirrors the first.
template <class In> float both(In in, float t) { return t < 0.5f ? in(t * 2) / 2 : 1 - in((1 - t) * 2) / 2; }

// A movement from the value that `get` gives when it begins.
template <class Value>
Tween change(Node& node, float seconds, Value (*get)(const Node&), void (*set)(Node&, Value), Value to) {
    auto state = std::make_shared<TweenState>();
    state->node = node;
    state->seconds = seconds;
    state->begin = [&node, get, set, to] {
        return [&node, set, to, from = get(node)](float t) { set(node, mix(from, to, t)); };
    };
    return world().scheduler().add(std::move(state));
}

// Swings on top of the placement, so that other movements of the same value go on underneath.
template <class Value>
Tween swing(Node& node, float seconds, Value Node::Swing::*value, std::function<Value(float)> offset) {
    auto state = std::make_shared<TweenState>();
    state->node = node;
    state->seconds = seconds;
    state->ease = Ease::Linear;
    state->endsAtRest = true;
    state->begin = [&node, value, offset] {
        return [&node, value, offset, added = Value{}](float t) mutable {
            const Value next = t < 1 ? offset(t) : Value{};
            Node::Swing all = node.swing();
            all.*value = all.*value + next - std::exchange(added, next);
            node.setSwing(all);
        };
    };
    return world().scheduler().add(std::move(state));
}
// How far out a punch is at 0..1 of its time.
float punched(float t, float seconds, int vibrato, float elasticity) {
    const float swings = std::max(2.f, std::round(float(vibrato) * seconds));
    const float wave = std::sin(t * swings * std::numbers::pi_v<float>);
    return (1 - t) * (wave < 0 ? wave * elasticity : wave);
}

} // namespace

float eased(Ease ease, float t) {
    constexpr float pi = std::numbers::pi_v<float>;
    const auto power = [](int n) { return [n](float x) { return std::pow(x, float(n)); }; };
    switch (ease) {
    case Ease::Linear:
        return t;
    case Ease::InQuad:
        return t * t;
    case Ease::OutQuad:
        return 1 - (1 - t) * (1 - t);
    case Ease::InOutQuad:
        return both(power(2), t);
    case Ease::InCubic:
        return t * t * t;
    case Ease::OutCubic:
        return 1 - std::pow(1 - t, 3.f);
    case Ease::InOutCubic:
        return both(power(3), t);
    case Ease::InSine:
        return 1 - std::cos(t * pi / 2);
    case Ease::OutSine:
        return std::sin(t * pi / 2);
    case Ease::InOutSine:
        return (1 - std::cos(t * pi)) / 2;
    case Ease::InBack:
        return inBack(t);
    case Ease::OutBack:
        return 1 - inBack(1 - t);
    case Ease::InOutBack:
        return both(inBack, t);
    case Ease::OutBounce:
        return outBounce(t);
    case Ease::OutElastic:
        return t <= 0 ? 0 : t >= 1 ? 1 : std::pow(2.f, -10 * t) * std::sin((t * 10 - 0.75f) * 2 * pi / 3) + 1;
    case Ease::InExpo:
        return t <= 0 ? 0 : std::pow(2.f, 10 * t - 10);
    case Ease::OutExpo:
        return t >= 1 ? 1 : 1 - std::pow(2.f, -10 * t);
    }
    return t;
}

Ease easeNamed(std::string_view name) {
    static constexpr std::array<std::pair<std::string_view, Ease>, 18> names{{{"linear", Ease::Linear},
                                                                              {"in-quad", Ease::InQuad},
                                                                              {"out-quad", Ease::OutQuad},
                                                                              {"in-out-quad", Ease::InOutQuad},
                                                                              {"in-cubic", Ease::InCubic},
                                                                              {"out-cubic", Ease::OutCubic},
                                                                              {"in-out-cubic", Ease::InOutCubic},
                                                                              {"in-sine", Ease::InSine},
                                                                              {"out-sine", Ease::OutSine},
                                                                              {"in-out-sine", Ease::InOutSine},
                                                                              {"in-back", Ease::InBack},
                                                                              {"out-back", Ease::OutBack},
                                                                              {"in-out-back", Ease::InOutBack},
                                                                              {"out-bounce", Ease::OutBounce},
                                                                              {"out-elastic", Ease::OutElastic},
                                                                              {"in-expo", Ease::InExpo},
                                                                              {"out-expo", Ease::OutExpo},
                                                                              {"", Ease::OutQuad}}};
    for (const auto& [known, ease] : names)
        if (known == name) return ease;
    logOnce("There is no ease called \"" + std::string(name) + "\"");
    return Ease::OutQuad;
}

// ---- the handle

Tween& Tween::ease(Ease ease) { return state_->ease = ease, *this; }
Tween& Tween::ease(std::function<float(float)> curve) { return state_->curve = std::move(curve), *this; }
Tween& Tween::delay(float seconds) { return state_->delay = seconds, *this; }
Tween& Tween::loops(int times, bool back) { return state_->loops = times, state_->back = back, *this; }
Tween& Tween::then(std::function<void()> completed) { return state_->then = std::move(completed), *this; }
Tween& Tween::named(std::string_view name) { return state_->name = name, *this; }
Tween& Tween::realTime() {
    state_->realTime = true;
    state_->start = world().clock.real;
    return *this;
}
void Tween::stop() {
    if (state_) state_->over = true;
}
bool Tween::runs() const { return state_ && !state_->over && state_->node; }
void Tween::await_suspend(std::coroutine_handle<> waiting) {
    world().scheduler().suspend(waiting, {Wait::For::Condition, 0, [tween = *this] { return !tween.runs(); }});
}

// ---- the movements

Tween moveTo(Node& node, Vec2 to, float seconds) {
    return change<Vec2>(
        node, seconds, [](const Node& n) { return n.anchored(); }, [](Node& n, Vec2 v) { n.setAnchored(v); }, to);
}
Tween moveXTo(Node& node, float to, float seconds) {
    return change<float>(
        node, seconds, [](const Node& n) { return n.anchored().x; },
        [](Node& n, float v) {
            n.setAnchored({v, n.anchored().y});
        },
        to);
}
Tween moveYTo(Node& node, float to, float seconds) {
    return change<float>(
        node, seconds, [](const Node& n) { return n.anchored().y; },
        [](Node& n, float v) {
            n.setAnchored({n.anchored().x, v});
        },
        to);
}
Tween moveLocalTo(Node& node, Vec2 to, float seconds) {
    return change<Vec2>(
        node, seconds, [](const Node& n) { return n.local(); }, [](Node& n, Vec2 v) { n.setLocal(v); }, to);
}
Tween moveLocalXTo(Node& node, float to, float seconds) {
    return change<float>(
        node, seconds, [](const Node& n) { return n.local().x; },
        [](Node& n, float v) {
            n.setLocal({v, n.local().y});
        },
        to);
}
Tween moveLocalYTo(Node& node, float to, float seconds) {
    return change<float>(
        node, seconds, [](const Node& n) { return n.local().y; },
        [](Node& n, float v) {
            n.setLocal({n.local().x, v});
        },
        to);
}
Tween moveCanvasTo(Node& node, Vec2 to, float seconds) {
    return change<Vec2>(
        node, seconds, [](const Node& n) { return n.position(); }, [](Node& n, Vec2 v) { n.setPosition(v); }, to);
}
Tween scaleTo(Node& node, Vec2 to, float seconds) {
    return change<Vec2>(
        node, seconds, [](const Node& n) { return n.scale(); }, [](Node& n, Vec2 v) { n.setScale(v); }, to);
}
Tween scaleTo(Node& node, float to, float seconds) { return scaleTo(node, Vec2{to, to}, seconds); }
Tween scaleXTo(Node& node, float to, float seconds) {
    return change<float>(
        node, seconds, [](const Node& n) { return n.scale().x; },
        [](Node& n, float v) {
            n.setScale(Vec2{v, n.scale().y});
        },
        to);
}
Tween scaleYTo(Node& node, float to, float seconds) {
    return change<float>(
        node, seconds, [](const Node& n) { return n.scale().y; },
        [](Node& n, float v) {
            n.setScale(Vec2{n.scale().x, v});
        },
        to);
}
Tween turnTo(Node& node, float to, float seconds) {
    return change<float>(
        node, seconds, [](const Node& n) { return n.turn(); }, [](Node& n, float v) { n.setTurn(v); }, to);
}
Tween sizeTo(Node& node, Vec2 to, float seconds) {
    return change<Vec2>(
        node, seconds, [](const Node& n) { return n.size(); }, [](Node& n, Vec2 v) { n.setSize(v); }, to);
}
Tween fadeTo(Node& node, float to, float seconds) {
    return change<float>(
        node, seconds, [](const Node& n) { return n.opacity(); }, [](Node& n, float v) { n.setOpacity(v); }, to);
}

Tween moveAlong(Node& node, std::vector<Vec2> points, float seconds) {
    auto state = std::make_shared<TweenState>();
    state->node = node;
    state->seconds = seconds;
    state->begin = [&node, points = std::move(points)]() mutable {
        points.insert(points.begin(), node.anchored());
        return [&node, points](float t) {
            const int spans = int(points.size()) - 1;
            if (spans < 1) return;
            const int span = std::clamp(int(t * float(spans)), 0, spans - 1);
            const float u = t * float(spans) - float(span);
            const auto at = [&](int i) { return points[std::size_t(std::clamp(i, 0, spans))]; };
            const Vec2 a = at(span - 1), b = at(span), c = at(span + 1), d = at(span + 2);
            node.setAnchored((b * 2.f + (c - a) * u + (a * 2.f - b * 5.f + c * 4.f - d) * (u * u) +
                              (b * 3.f - a - c * 3.f + d) * (u * u * u)) *
                             0.5f);
        };
    };
    return world().scheduler().add(std::move(state));
}

Tween valueTo(Node& owner, float from, float to, float seconds, std::function<void(float)> set) {
    auto state = std::make_shared<TweenState>();
    state->node = owner;
    state->seconds = seconds;
    state->begin = [=] { return [=](float t) { set(mix(from, to, t)); }; };
    return world().scheduler().add(std::move(state));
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
