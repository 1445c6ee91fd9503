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

protected:
    void created() override;
    void activated() override;

private:
    struct Balloon {
        Ref<Node> node;
        Color color;
        bool hasFace;
    };

    void release(const Balloon& balloon);
    void burst(const Balloon& balloon, std::string_view effect);
    void OnAnimationEventFire(std::string param);

    std::vector<Balloon> balloons_;
    std::deque<Balloon> lstReleaseSequence; // those that whizz, oldest first
    Speech speech_{*this};
};

} // namespace abacoro
