// What a screen says and how it sounds. One voice speaks at a time: a new line ends the one before.
//
// What is asked for with a delay belongs to the owner, and does not come if that has gone by then. Lengths are told
// with the sound off, too, since waits depend on them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Stage.h"
#include "stage/scene/Node.h"
#include "stage/sound/Sound.h"

namespace abacoro {

class Speech {
public:
    explicit Speech(Component& owner) : owner_(owner) {}

    void effect(std::string_view clip, float delay = 0);

    // A line of the voice pack, in the language spoken. These tell how many seconds it takes.
    float say(std::string_view line, float delay = 0);
    float say(const SoundClip* clip, float delay = 0);
    // Answers what is being said, such as the number that the child has just chosen: it is heard first. If somebody has
    // begun something else by then, nothing comes.
    void reply(const SoundClip* clip);
    // A number from 0 to 50 or a sign, such as "12" or "+". Anything else is silent.
    float sayNumber(std::string_view number);
    float sayNumber(int number) { return sayNumber(std::to_string(number)); }
    // Cheering on that can be done without: it is left out while somebody speaks.
    void praise(std::string_view line, float delay = 0);

    // Speaks what these nodes show, one after the other; the machine of each gets the trigger at its turn. A word
    // takes `step` seconds, or as long as its clip if that is longer.
    Routine readAloud(std::vector<Ref<Node>> tokens, std::string triggerName = "Intro_Shake_Break", float step = 0.85f);

    // Ends what is being said, and what the owner was about to say.
    void hush();
    static bool isSpeaking();

private:
    Component& owner_;
};

} // namespace abacoro
