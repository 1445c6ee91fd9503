// What the robot does with fingers, mouse and keys.
#include <algorithm>
#include <cmath>

#include "Nodes.h"
#include "Robot.h"
#include "stage/base/Path.h"
#include "stage/base/Reading.h"
#include "stage/scene/World.h"

namespace robot {

using namespace stage;

namespace {

constexpr float TapTime = 0.1f, DragTime = 0.5f, FlickTime = 0.15f, AgainAfter = 0.3f;
constexpr int MostTimes = 100;

// How far a child's finger has come: it starts slowly, hurries, and slows down before the goal.
float swing(float t) { return t * t * (3 - 2 * t); }

// What lies over the node there, if anything does. What lets touches through is touched on what lies right behind it.
std::string coverOf(const Node& wanted, Vec2 at) {
    const Node* hit = world().nodeAt(at);
    return hit && !hit->isInside(wanted) && !wanted.isInside(*hit) ? hit->path() : "";
}

bool isInReach(const Word& name) {
    if (!isSeen(name)) return false;
    const Node& node = findSeen(name);
    // The frame of the keyboard is touched where its button is.
    return coverOf(*node.parent(), node.toCanvas()(node.rect().middle())).empty();
}

std::string keyNamed(const std::string& word) {
    static const std::map<std::string, std::string> alike{{"escape", "Back"}, {"esc", "Back"}, {"return", "Enter"}};
    if (word.size() == 1) return uppered(word);
    if (const auto other = alike.find(lowered(word)); other != alike.end()) return other->second;
    for (const char* key : {"Back", "Enter", "Keypad Enter", "Space", "Tab", "Shift", "Control", "Up", "Down", "Left",
                            "Right", "Home", "End", "PageUp", "PageDown", "Backspace", "Delete"})
        if (lowered(key) == lowered(word)) return key;
    throw Failure{"there is no such key"};
}

} // namespace

// ---- fingers

Vec2 Robot::takePlace(Line& line, Node** node) {
    if (line.atPoint()) {
        const float x = *line.take("x").number(), y = *line.take("y").number();
        return toCanvas({x, y});
    }
    Node& found = findSeen(line.take("the node or point"));
    if (node) *node = &found;
    return found.toCanvas()(found.rect().middle());
}

void Robot::tap(Line& line) {
    Node* wanted = nullptr;
    const Vec2 at = takePlace(line, &wanted);
    line.finish();
    if (down_.contains(finger_)) throw Failure{"this finger is still held down"};
    const std::string cover = wanted ? coverOf(*wanted, at) : "";
    world().input.press(finger_, at);
    pass(TapTime / 2);
    world().input.release(finger_);
    pass(TapTime / 2);
    if (!cover.empty()) throw Failure{"at " + written(fromCanvas(at)) + " lies " + cover};
}

void Robot::putDown(Line& line) {
    const Vec2 at = takePlace(line);
    if (!down_.emplace(finger_, at).second) throw Failure{"this finger is still held down"};
    world().input.press(finger_, at);
    pass(2 * FrameTime);
}

// Through all the places that are left in the line. If it names a wrong one, the finger lets go.
void Robot::moveOn(Line& line, float seconds, bool slowsDown) {
    std::vector<Vec2> points{down_.at(finger_)};
    try {
        while (line.takeIf("to")) points.push_back(takePlace(line));
        if (points.size() < 2) throw Failure{"says no place to go to: drag NODE to NODE"};
        line.finish();
    } catch (const Failure&) {
        lift();
        throw;
    }
    // On its way to one goal, a finger swings a little to the side.
    const Vec2 way = points.back() - points.front();
    const Vec2 side = points.size() == 2 && slowsDown ? Vec2{-way.y, way.x} * 0.06f : Vec2{};
    const Path path(points);
    const int frames = std::max(1, int(std::lround(seconds / FrameTime)) - 3);
    std::size_t next = 1;
    float reached = 0;
    for (int i = 1; i <= frames; ++i) {
        const float time = float(i) / float(frames), t = slowsDown ? swing(time) : time;
        // No corner is cut, however fast it goes.
        for (; next + 1 < points.size() && reached + distance(points[next - 1], points[next]) <= t * path.length();
             ++next) {
            reached += distance(points[next - 1], points[next]);
            world().input.move(finger_, points[next]);
        }
        world().input.move(finger_, down_[finger_] = path.at(t) + side * (4 * t * (1 - t)));
        pass(FrameTime);
    }
}

void Robot::lift() {
    down_.erase(finger_);
    world().input.release(finger_);
    pass(FrameTime);
}

void Robot::drag(Line& line) {
    const float seconds = line.takeSeconds(DragTime);
    putDown(line);
    moveOn(line, seconds, true);
    lift();
}

void Robot::flick(Line& line) {
    const float seconds = line.takeSeconds(FlickTime);
    putDown(line);
    moveOn(line, seconds, false);
    lift();
}

void Robot::hold(Line& line) {
    const float seconds = line.takeSeconds(DragTime);
    putDown(line);
    if (!line.atEnd()) moveOn(line, seconds, true);
}

void Robot::move(Line& line) {
    if (!down_.contains(finger_)) throw Failure{"this finger is not held down"};
    moveOn(line, line.takeSeconds(DragTime), true);
}

void Robot::release(Line& line) {
    line.finish();
    lift();
}

void Robot::second(Line& line) {
    Line rest(line.takeRest("what the second finger does"));
    finger_ = 1;
    try {
        run(rest);
    } catch (const Failure&) {
        finger_ = 0;
        throw;
    }
    finger_ = 0;
}

// ---- mouse and keys

// Once, or again and again until that node can be touched.
void Robot::repeat(const std::string& until, const std::function<void()>& act) {
    if (until.empty()) return act();
    for (int times = 0; !isInReach({until, 0}); ++times) {
        if (times == MostTimes) throw Failure{until + " never comes into reach"};
        act();
        pass(AgainAfter);
    }
}

void Robot::wheel(Line& line) {
    const Vec2 at = takePlace(line);
    const bool up = line.takeIf("up");
    if (!up && !line.takeIf("down")) throw Failure{"says no direction: wheel NODE down 3"};
    const auto notches = line.take("the number of notches").number();
    if (!notches) throw Failure{"wants a number of notches"};
    const std::string until = line.takeIf("until") ? line.take("the node").raw : "";
    line.finish();
    repeat(until, [&] {
        world().input.move(0, at);
        world().input.roll({0, up ? *notches : -*notches});
        pass(FrameTime);
    });
}

void Robot::press(Line& line) {
    const std::string words = line.takeRest("the key"), mark = " until ";
    const std::size_t at = words.find(mark);
    const std::string key = keyNamed(words.substr(0, at));
    repeat(at == words.npos ? "" : words.substr(at + mark.size()), [&] {
        world().input.keyDown(key);
        settle();
        world().input.keyUp(key);
        settle();
    });
}

void Robot::keyDown(Line& line) {
    world().input.keyDown(keyNamed(line.takeRest("the key")));
    settle();
}

void Robot::keyUp(Line& line) {
    world().input.keyUp(keyNamed(line.takeRest("the key")));
    settle();
}

} // namespace robot
