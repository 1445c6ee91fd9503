// Somebody who lives in a side room, beside the Figure of a node with a button "Touch":
//
//     <Resident idles="Idle; Idle; Idle_EB" sounds="Gorvo_Hello; N2/G1_Tease=G1_Tease"/>
//
// Whatever it was given to play, it goes back to its idles, which go round. `sounds` are the events of its clips that
// are heard, with the sound behind them where that has another name.
#pragma once

#include <string>
#include <vector>

#include "stage/figure/Figure.h"
#include "stage/widgets/Controls.h"

namespace abacoro::house {

class Resident : public stage::Component {
public:
    void rest();

    bool isPet = false; // pet="yes": takes no part in scenes, and its room answers its taps in a way of its own

    stage::Child<stage::Figure> figure{this, ""};
    stage::Child<stage::Button> touch{this, "Touch"};

protected:
    void read(const stage::Attributes& attributes) override;
    void created() override;

private:
    void onCompleted(const std::string& clip);
    void onEvent(const std::string& clip, const std::string& event);

    std::vector<std::string> idles_, sounds_;
    std::size_t idled_ = 0;
};

} // namespace abacoro::house
