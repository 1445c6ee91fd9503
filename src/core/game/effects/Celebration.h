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

    // Tovik jumps, the friends cheer, and stars burst from the middle of that node. It takes 0.85 s.
    Routine applause(Ref<Node> middle, std::string stars = "board_particles");
    // Tovik whistles and dances on; numbers rain, and the music of a solved board plays.
    void party();
    // The rain and the music alone.
    void confetti();
    void numberRain(); // without the music
    // Confetti shoots up from both lower corners, with a bang and cheers.
    void confettiCannons();
    // These hop one after the other, again and again.
    void wave(std::vector<Ref<Node>> tokens, std::string triggerName = "CompleteAnim");

    void end();

private:
    void keep(Node* effect);

    Component& owner_;
    Speech speech_;
    std::vector<Ref<Node>> effects_;
};

} // namespace abacoro
