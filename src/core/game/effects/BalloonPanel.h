// Nine balloons to celebrate with. They rise and float until they are popped: a plain one bursts at once, one
// with a face whizzes off first. Whether a tap counts is up to the screen.
#pragma once

#include <deque>
#include <string>
#include <vector>

#include "core/game/Speech.h"
#include "stage/scene/Event.h"

namespace abacoro {

class BalloonPanel : public Component {
public:
    static constexpr int Count = 9;
    Event<int> tapped; // a balloon that is whole, from 0

    // One after the other; when all are up they take taps.
    Routine MoveBalloonTop();
    // False if it is popped already, or not up yet.
    bool pop(int balloon);
    bool fade(int balloon); // the same, but any balloon fades away in its burst
    Node* left() const;     // one that can be popped, or null

protected:
    void created() override;
    void activated() override;

private:
    struct Balloon {
        Ref<Node> node;
        Color color;
        bool hasFace;
    };

    static bool take(const Balloon& balloon);
    void release(const Balloon& balloon);
    void burst(const Balloon& balloon, std::string_view effect, float fades = 0);
    void OnAnimationEventFire(std::string param);

    std::vector<Balloon> balloons_;
    std::deque<Balloon> lstReleaseSequence; // those that whizz, oldest first
    Speech speech_{*this};
};

} // namespace abacoro
