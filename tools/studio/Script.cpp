/*
 * Turns the lines of a script into shots, cues and sounds, timed in seconds of the film. read()
 * hands the words of each line to a Reader, whose running length grows with pauses and spoken
 * lines, while a mark remembers where cues count from. Only when all lines are in are the ends of
 * the shots known, so late cues are refused and the lists sorted last.
 */
#include "Script.h"

#include <algorithm>
#include <sstream>

#include "stage/base/Reading.h"

namespace abacoro::studio {
namespace {

constexpr float Breath = 0.25f; // after every spoken line

const SoundClip* clipNamed(const std::string& name) {
    if (const SoundClip* clip = sounds().find(name)) return clip;
    throw std::runtime_error("there is no sound \"" + name + "\"");
}

class Reader {
public:
    Script script;

    void take(const std::vector<std::string>& words, int line, const std::string& place) {
        const std::string& first = words[0];
        if (first == "without") {
            script.leftOut.insert(script.leftOut.end(), words.begin() + 1, words.end());
        } else if (first == "music" && words.size() == 2) {
            script.music = clipNamed(words[1]);
        } else if (first == "shot" && (words.size() == 2 || (words.size() == 3 && words[2] == "circle"))) {
            script.shots.push_back({"Templates/Film/" + words[1], words.size() == 3, script.length, {}});
            // Without this, cues ahead of the shot's first spoken line would count from a line in
            // the shot before.
            mark_ = script.length;
        } else if (script.shots.empty()) {
            throw std::runtime_error("this needs a shot before it");
        } else if (first == "pause") {
            if (numberAt(words, 1) < 0) throw std::runtime_error("a pause cannot be shorter than none");
            // The mark stays, so cues after a pause still count from the last spoken line or the
            // shot.
            script.length += numberAt(words, 1);
        } else if (first.ends_with(':')) {
            say(clipNamed("Film_" + std::to_string(line)));
        } else if (words.size() == 3 && words[1] == "sound") {
            script.heard.push_back({mark_ + numberAt(words, 0), clipNamed(words[2]), false});
        } else {
            script.shots.back().cues.push_back({mark_ + numberAt(words, 0), {words.begin() + 1, words.end()}, place});
        }
    }

private:
    void say(const SoundClip* line) {
        // Must come before the length grows. With the length at 10, a clip of 2 seconds is heard
        // at 10 and the next line at 12.25; a cue of 0.5 between them falls at 10.5.
        mark_ = script.length;
        script.heard.push_back({mark_, line, true});
        script.length += line->length + Breath;
    }

    float mark_ = 0; // what cues count from: the beginning of the last line, or of the shot
};

// Once the next shot has taken over, such a cue would be passed over in silence.
void refuseLateCues(const Script& script) {
    for (std::size_t i = 0; i < script.shots.size(); ++i) {
        // A cue exactly at the end still passes. Sounds are not held to this and may ring on into
        // the next shot.
        const float end = i + 1 < script.shots.size() ? script.shots[i + 1].from : script.length;
        for (const Cue& cue : script.shots[i].cues)
            if (cue.time > end) throw std::runtime_error(cue.place + ": its shot is over by then");
    }
}

} // namespace

float numberAt(const std::vector<std::string>& words, std::size_t index) {
    if (index >= words.size()) throw std::runtime_error("a number is missing");
    if (const auto number = numberFrom(words[index])) return *number;
    throw std::runtime_error("\"" + words[index] + "\" is no number");
}

Script Script::read(const std::string& file) {
    // A file that cannot be read counts as empty, and so ends in the complaint below that there is
    // nothing to be filmed.
    std::istringstream text(readFile(file).value_or(""));
    Reader reader;
    int number = 0;
    for (std::string line; std::getline(text, line);) {
        const std::string place = file + ":" + std::to_string(++number);
        const auto words = wordsOf(line.substr(0, line.find('#')));
        try {
            if (!words.empty()) reader.take(words, number, place);
        } catch (const std::runtime_error& fault) {
            throw std::runtime_error(place + ": " + fault.what());
        }
    }
    Script& script = reader.script;
    if (script.length <= 0) throw std::runtime_error(file + ": there is nothing to be filmed");
    refuseLateCues(script);
    for (Shot& shot : script.shots) std::ranges::stable_sort(shot.cues, {}, &Cue::time);
    // Sounds are noted in script order, which need not be order of time: one set 5 seconds after a
    // short line comes after the next line is spoken.
    std::ranges::stable_sort(script.heard, {}, &Heard::time);
    return script;
}

} // namespace abacoro::studio
