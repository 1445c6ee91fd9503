// The film's script, with all times worked out from the lengths of its spoken lines. docs/film.md tells how it is
// written.
#pragma once

#include <stdexcept>
#include <string>
#include <vector>

#include "base/Stage.h"
#include "stage/sound/Sound.h"

namespace abacoro::studio {

// Something that happens in the picture: "Tovik plays Film/Hello".
struct Cue {
    float time; // seconds of the film, as all times here
    std::vector<std::string> words;
    std::string place; // file and line, for complaints
};

struct Shot {
    std::string set;    // its template
    bool opensAsCircle; // else it shines through the shot before
    float from;
    std::vector<Cue> cues; // in order of time
};

struct Heard {
    float time;
    const SoundClip* clip;
    bool isVoice;
};

struct Script {
    // Throws std::runtime_error, which names file and line.
    static Script read(const std::string& file);

    std::vector<Shot> shots;
    std::vector<Heard> heard; // in order of time
    const SoundClip* music = nullptr;
    std::vector<std::string> leftOut; // components of the app that do nothing in the film
    float length = 0;
};

// The word at this place as a number. Throws std::runtime_error if it is none.
float numberAt(const std::vector<std::string>& words, std::size_t index);

} // namespace abacoro::studio
