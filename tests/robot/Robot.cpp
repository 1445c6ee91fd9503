#include "Robot.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <filesystem>

#include "Nodes.h"
#include "stage/base/Probe.h"
#include "stage/base/Reading.h"
#include "stage/device/Device.h"
#include "stage/device/Storage.h"
#include "stage/figure/FigureFilm.h"
#include "stage/scene/World.h"
#include "stage/sound/Sound.h"

namespace robot {

using namespace stage;

namespace {

constexpr float FrameTime = 1 / 60.f, TapTime = 0.1f, DragTime = 0.5f;

std::string quoted(const std::string& text) { return "\"" + text + "\""; }

// How far a child's finger has come: it starts slowly, hurries, and slows down before the goal.
float swing(float t) { return t * t * (3 - 2 * t); }

const Probe::Answer& answerTo(std::string_view word) {
    const Probe::Answer* answer = Probe::find(word);
    if (!answer) throw Failure{"this app does not answer " + quoted(std::string(word))};
    return *answer;
}

} // namespace

Robot::~Robot() {
    // What is on the screen holds pictures that belong to the painter.
    if (paints_)
        while (world().canvas().childCount() > 0) world().canvas().child(0).destroy();
}

void Robot::run(Line& line) {
    using Do = void (Robot::*)(Line&);
    static const std::map<std::string, Do> words{
        {"tap", &Robot::tap},   {"drag", &Robot::drag},   {"press", &Robot::press},     {"see", &Robot::see},
        {"gone", &Robot::gone}, {"heard", &Robot::heard}, {"called", &Robot::called},   {"key", &Robot::key},
        {"fact", &Robot::fact}, {"size", &Robot::size},   {"picture", &Robot::picture}, {"film", &Robot::film},
        {"tree", &Robot::tree}, {"hold", &Robot::hold},
    };
    const std::string command = line.command();
    if (const auto known = words.find(command); known != words.end()) {
        (this->*known->second)(line);
    } else if (command == "wait") {
        const auto seconds = line.take("the number of seconds").number();
        if (!seconds || *seconds < 0) throw Failure{"wants a number of seconds"};
        line.finish();
        pass(*seconds);
    } else if (command == "release") {
        line.finish();
        world().input.release(0);
        pass(FrameTime);
    } else if (command == "pause" || command == "resume") {
        line.finish();
        world().paused.raise(command == "pause");
        settle();
    } else if (command == "type") {
        world().input.type(line.takeRest("the text"));
        settle();
    } else if (command == "say") {
        print_(line.atEnd() ? "" : line.takeRest("the text"));
    } else if (command == "open" || command == "language" || command == "saved") {
        ask(command, line.takeRest("what comes after it"));
        settle();
    } else if (command == "top" || command == "setting") {
        compare(line, command);
    } else {
        throw Failure{"there is no such word"};
    }
}

// ---- time

void Robot::pass(float seconds) {
    owed_ += seconds;
    for (; owed_ > FrameTime / 2; owed_ -= FrameTime) world().step(FrameTime);
}

void Robot::settle() { world().step(0); }

void Robot::expect(Line& line, const Check& check) {
    const float patience = line.takeSeconds().value_or(0);
    std::string wrong = check();
    for (float waited = 0; !wrong.empty() && waited < patience; waited += FrameTime) {
        pass(FrameTime);
        wrong = check();
    }
    if (!wrong.empty()) throw Failure{wrong};
}

// ---- fingers and keys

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
    const Ref<Node> hit = world().nodeAt(at);
    // Something that lets touches through is tapped on what lies right behind it.
    const bool covered = wanted && hit && !hit->isInside(*wanted) && !wanted->isInside(*hit);
    const std::string cover = covered ? hit->path() : "";
    world().input.press(0, at);
    pass(TapTime / 2);
    world().input.release(0);
    pass(TapTime / 2);
    if (covered) throw Failure{"at " + written(fromCanvas(at)) + " lies " + cover};
}

void Robot::drag(Line& line) {
    hold(line);
    world().input.release(0);
    pass(FrameTime);
}

// The finger stays where it has been moved.
void Robot::hold(Line& line) {
    const float time = std::max(line.takeSeconds().value_or(DragTime), 4 * FrameTime);
    Input& input = world().input;
    const Vec2 from = takePlace(line);
    if (!line.takeIf("to")) throw Failure{"says no place to drag to: drag NODE to NODE"};
    input.press(0, from);
    pass(2 * FrameTime);
    Vec2 to;
    try {
        to = takePlace(line);
        line.finish();
    } catch (const Failure&) {
        input.release(0);
        pass(FrameTime);
        throw;
    }
    // A finger swings a little to the side of the straight way.
    const Vec2 way = to - from, side = Vec2{-way.y, way.x} * 0.06f;
    const int frames = std::max(1, int(std::lround(time / FrameTime)) - 3);
    for (int i = 1; i <= frames; ++i) {
        const float t = swing(float(i) / float(frames));
        input.move(0, from + way * t + side * (4 * t * (1 - t)));
        pass(FrameTime);
    }
}

void Robot::press(Line& line) {
    static const std::map<std::string, std::string> alike{
        {"escape", "Back"},
        {"esc", "Back"},
        {"return", "Enter"},
        {"enter", "Enter"},
        {"back", "Back"},
        {"space", "Space"},
        {"tab", "Tab"},
        {"shift", "Shift"},
        {"up", "Up"},
        {"down", "Down"},
        {"left", "Left"},
        {"right", "Right"},
        {"backspace", "Backspace"},
        {"delete", "Delete"},
        {"keypad enter", "Keypad Enter"},
    };
    std::string key = line.takeRest("the key");
    if (const auto known = alike.find(lowered(key)); known != alike.end())
        key = known->second;
    else if (key.size() == 1)
        key = uppered(key);
    else
        throw Failure{"there is no such key"};
    world().input.keyDown(key);
    settle();
    world().input.keyUp(key);
    settle();
}

// ---- looks

void Robot::see(Line& line) {
    const auto check = [&line, word = std::optional<Word>(), text = std::optional<std::string>()]() mutable {
        if (!word) {
            word = line.take("the node");
            if (!line.atEnd()) text = line.takeRest("the text");
        }
        try {
            const std::string shown = textOf(findSeen(*word));
            if (!text || shown == *text) return std::string();
            return shown.empty() ? "it shows no text" : "it shows " + quoted(shown);
        } catch (const Failure& failure) {
            return failure.what;
        }
    };
    expect(line, check);
}

void Robot::gone(Line& line) {
    expect(line, [&line, word = std::optional<Word>()]() mutable -> std::string {
        if (!word) {
            word = line.take("the node");
            line.finish();
        }
        return isSeen(*word) ? "it is shown" : "";
    });
}

void Robot::tree(Line& line) {
    const Node* top = line.atEnd() ? nullptr : &findSeen(line.take("the node"));
    line.finish();
    for (const Seen& seen : seenNodes())
        if (!top || seen.node->isInside(*top)) {
            const Rect& r = seen.area;
            print_(seen.path + "\t" + written({r.x, r.y}) + " " + written({r.w, r.h}) + "\t" + ownTextOf(*seen.node));
        }
}

void Robot::size(Line& line) {
    const std::string text = line.take("the size, such as 1024x768").raw;
    line.finish();
    setSize(text);
    settle();
}

SdlPainter& Robot::painter() {
    if (!paints_) {
        paints_ = std::make_unique<SdlPainter>();
        paints_->setPatient(true);
    }
    return *paints_;
}

void Robot::picture(Line& line) {
    const std::string file = line.takeRest("the file");
    const Vec2 pixels = world().screen();
    painter().begin(int(pixels.x), int(pixels.y), world().pixelsPerUnit());
    world().draw(painter());
    save(file);
}

void Robot::film(Line& line) {
    const std::string name = line.take("the figure").text(), clip = line.take("the clip").text();
    const std::string file = line.takeRest("the file");
    const auto figure = figureNamed(name);
    if (!figure) throw Failure{"there is no figure " + quoted(name)};
    if (!figure->clip(clip)) throw Failure{name + " has no clip " + quoted(clip)};
    FigureFilm{.row = 400}.paint(painter(), figure, {&clip, 1});
    save(file);
}

void Robot::save(const std::string& file) {
    if (const auto folder = std::filesystem::path(file).parent_path(); !folder.empty())
        std::filesystem::create_directories(folder);
    if (!painter().save(file)) throw Failure{"the file cannot be written"};
    painter().end();
}

// ---- what the app and the device know

void Robot::compare(Line& line, std::string_view word) {
    const Probe::Answer& answer = answerTo(word);
    expect(line, [&, about = std::string(), wanted = std::optional<std::string>()]() mutable -> std::string {
        if (!wanted) {
            if (word == "setting") about = line.take("the name").text();
            wanted = line.takeRest("the value");
        }
        const std::string is = answer(about);
        return is == *wanted ? "" : "it is " + quoted(is);
    });
}

void Robot::key(Line& line) {
    const std::string name = line.take("the name").text(), wanted = line.takeRest("the value");
    if (!Storage::has(name)) throw Failure{"there is no such key"};
    const std::string text = Storage::getText(name, "\n");
    const std::string is = text == "\n" ? std::to_string(Storage::getInt(name)) : text;
    if (is != wanted) throw Failure{"it is " + quoted(is)};
}

void Robot::fact(Line& line) {
    const std::string name = line.take("the name").text(), value = line.takeRest("the value");
    setFact(name, value);
    settle();
}

// The newest lines of a record count until one of them was asked for.
std::string Robot::missing(const std::string& text, const std::vector<std::string>& record,
                           std::map<std::string, std::size_t>& checked,
                           const std::function<bool(const std::string&)>& fits) {
    std::size_t& before = checked[text];
    const auto found = std::find_if(record.begin() + long(std::min(before, record.size())), record.end(), fits);
    if (found != record.end()) {
        before = record.size();
        return "";
    }
    if (before >= record.size()) return "nothing since it was last asked for";
    std::string list = "instead there was:";
    for (std::size_t i = std::max(before, record.size() > 12 ? record.size() - 12 : 0); i < record.size(); ++i)
        list += "\n  " + record[i];
    return list;
}

void Robot::called(Line& line) {
    const std::string text = line.takeRest("the text");
    const auto fits = [&](const std::string& entry) { return entry.find(text) != std::string::npos; };
    if (const std::string wrong = missing(text, Device::record(), calledBefore_, fits); !wrong.empty())
        throw Failure{wrong};
}

void Robot::heard(Line& line) {
    expect(line, [&, clip = std::string()]() mutable {
        if (clip.empty()) clip = line.takeRest("the clip");
        const auto fits = [&](const std::string& entry) { return SDL_strcasecmp(entry.c_str(), clip.c_str()) == 0; };
        return missing(clip, sounds().record(), heardBefore_, fits);
    });
}

// ---- what may also be said before the start

void ask(std::string_view word, const std::string& about) {
    if (const std::string wrong = answerTo(word)(about); !wrong.empty()) throw Failure{wrong};
}

void setFact(const std::string& name, const std::string& value) {
    if (Device::setFact(name, value)) return;
    std::string list = "there is no such fact, but";
    for (const std::string& known : Device::factNames()) list += " " + known;
    throw Failure{list};
}

void setKey(const std::string& name, const std::string& value) {
    int number = 0;
    const auto read = std::from_chars(value.data(), value.data() + value.size(), number);
    if (read.ec == std::errc() && read.ptr == value.data() + value.size())
        Storage::set(name, number);
    else
        Storage::set(name, Word{value, 0}.text());
}

void setSize(const std::string& text) {
    int width = 0, height = 0;
    char more = 0;
    if (std::sscanf(text.c_str(), "%dx%d%c", &width, &height, &more) != 2 || width < 100 || height < 100 ||
        width > 8192 || height > 8192)
        throw Failure{"wants a size in pixels, such as 1024x768"};
    Device::setScreen({float(width), float(height)});
    world().setScreen({float(width), float(height)});
}

} // namespace robot
