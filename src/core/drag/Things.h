// Things to count, in one group or two. Each group lies on a sheet of paper, a child of this node; papers and things
// find their places anew when the screen changes its shape. A tapped thing says and shows its number, until after a
// rest counting begins at one again.
#pragma once

#include <string>
#include <vector>

#include "core/game/Speech.h"

namespace abacoro {

// Template attributes:
// - compared="yes": two groups get papers of one size, and each is counted for itself
// - gap: between two papers; largest: the size of a thing at most
// - block, pulseblock: seconds for which input rests after a tap on a thing, and while all of them pulse
// - rest, restafterall: seconds until counting begins anew after a tap (0: never), and after the last thing
// - cheers="no": Tovik keeps still while the child counts
class Things : public Component {
public:
    struct Group {
        int count;
        std::string picture;
        Color paper = {};
        int layout = 1; // 1 to 5
    };
    // They stay hidden until their group is shown.
    void lay(std::vector<Group> groups);
    // All papers at once, without a sound. What `show` finds rolled up, it unrolls first.
    void unroll();
    // The things hop onto the paper.
    Routine show(int group);
    // The last ones fade and do not count any more; counting begins anew.
    void takeAway(int count);

    bool canBeCounted = true;
    // Counts the thing that was hit; false if there is none that still counts.
    bool count(const Node& hit);
    void restAfter(float pause);

    void pulse(); // look here
    void hop();   // for joy, one after the other
    Node& first() const { return *things_.front().node; }

    void read(const Attributes& attributes) override;

protected:
    void arrange() override;

private:
    struct Thing {
        Ref<Node> node;
        int group = 0;
        bool isTakenAway = false, isCounted = false;
    };
    Node& paper(int group) const { return node().child(group); }
    void unroll(Node& sheet);
    Routine fadeTakenAway();
    Routine hopGroup(int group);
    void placePapers();
    void placeOnPapers();

    std::vector<Group> groups_;
    std::vector<Thing> things_; // group after group, in the order of reading
    Vec2 room_;                 // that they were placed for
    Speech speech_{*this};

    bool compared_ = false, cheers_ = true;
    float gap_ = 0, largest_ = 0, block_ = 0, pulseBlock_ = 0, rest_ = 0, restAfterAll_ = 0;
};

} // namespace abacoro
