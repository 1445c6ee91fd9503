// The joy over a solved board. A game takes the parts that suit it; `end` clears all of them away.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game/Speech.h"

namespace abacoro {

class Celebration {
public:
    explicit Celebration(Component& owner) : owner_(owner), speech_(owner) {}

    // Tovik jumps, the friends cheer after so many seconds, and 0.45 s later stars burst from the middle of that node.
    Routine applause(Ref<Node> middle, std::string stars = "board_particles", float cheersAfter = 0.4f);
    // Tovik whistles and dances on; numbers rain, and the music of a solved board plays.
    void party();
    // The rain and the music alone.
    void confetti();
    void numberRain(); // without the music
    // Tovik dances to music of his own.
    void dance();
    // Confetti shoots up from both lower corners, with a bang and cheers.
    void confettiCannons();
    // These hop one after the other, again and again.
    void wave(std::vector<Ref<Node>> tokens, std::string triggerName = "CompleteAnim");

    void end();
    bool isOn() const;

private:
    void keep(Node* effect);
    bool isOurs(const Ref<Node>& effect) const;

    Component& owner_;
    Speech speech_;
    std::vector<Ref<Node>> effects_;
    RunningRoutine wave_;
    bool isDancing_ = false;
};

} // namespace abacoro
