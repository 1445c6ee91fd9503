// The board of the number track: the night, one track of candies at a time, the four options and the saucer. It shows
// what it is told and judges nothing. Its routines are run by the game, so that they end when the child leaves.
#pragma once

#include <string_view>
#include <vector>

#include "modes/tracksnow/ufo/Saucer.h"
#include "modes/tracksnow/ufo/Track.h"
#include "stage/sound/Sound.h"
#include "stage/widgets/Picture.h"

namespace abacoro::tracksnow::ufo {

class MainContent_AddSubUFOMode : public Component {
public:
    Event<int> optionTapped; // with its number

    // ---- a new track, in this order. Places count from 0.
    Routine layTrack();
    Routine placeCandies(TrackNumbers numbers); // and the star
    Routine writeSteps(TrackNumbers numbers);

    // ---- asking and answering
    Routine SetOptions(std::vector<int> numbers);
    void fadeOptions(bool arePale); // pale numbers tell a child to wait
    Node* optionWith(int number) const;
    void SetQuestionMark(int place);
    void HighlightQuestionMark(int place);
    void showRight(int place, int number);
    Routine showWrong(int place, int number);

    // ---- the end of a track
    Routine withdrawOptions();
    void scaleDown();
    Routine fly();       // along the candies, up to the star
    Routine burstStar(); // with confetti, while the track fades
    void endConfetti() { confetti_->setActive(false); }

    Saucer& saucer() const { return *saucer_; }
    static const SoundClip* clip(std::string_view name);
    void PlayBundleSound(std::string_view name, float delay = 0);

protected:
    void created() override;

private:
    Node& slot(int place) const { return track_->need("Candies").child(place); }
    Node& candy(int place) const { return slot(place).need("CandyHolder"); }
    Node& stepTo(int place) const { return track_->need("Numbers").child(place - 1); }
    Node& star() const { return track_->need("StarContainer"); }
    void travel();

    Child<Picture> stars_{this, "Night/Stars"};
    Child<Picture> ground_{this, "Night/Ground"};
    Child<Node> trackContainer_{this, "Board/TrackContainer"};
    Child<Saucer> saucer_{this, "Board/TrackContainer/Saucer"};
    Child<Node> options_{this, "Board/Options"};
    Child<Node> confetti_{this, "WinConfetti"};
    Ref<Node> track_;
    int trackIndex_ = 0;
};

} // namespace abacoro::tracksnow::ufo
