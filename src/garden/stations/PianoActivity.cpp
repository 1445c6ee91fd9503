// The floor piano: twice through a pattern of hops, with a note at every landing. Where the player is dropped decides
// the pattern.
#include <array>

#include "garden/BackGroundMoving.h"
#include "garden/SpawnPartilcleControl.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::garden {
namespace {

constexpr float RiderScale = 0.96f, MiddleReaches = 100, LandingHeight = -10;
constexpr float Beat = 0.5f; // seconds from one landing of the jump clip to the next
constexpr Vec2 NotesAboveKey{0, 30};
constexpr int Passes = 2;

// The key, 1 to 7, on which each beat of the jump clip lands.
using Pattern = std::array<int, 10>;
constexpr Pattern FromLeft{1, 1, 2, 3, 4, 4, 3, 3, 2, 1};
constexpr Pattern FromMiddle{4, 4, 3, 4, 5, 5, 4, 3, 4, 4};
constexpr Pattern FromRight{6, 6, 5, 6, 7, 7, 6, 5, 6, 6};

class PianoActivity : public Station {
protected:
    Routine act() override {
        const float x = body().position().x - node().position().x;
        pattern_ = x > MiddleReaches ? FromRight : x < -MiddleReaches ? FromLeft : FromMiddle;
        jumpCount = 0;
        seat(node(), placeOn(key()), RiderScale, order() + 1);
        startTune();
        co_await play("Toy_Garden/Tk_Hanging_R");
        co_await play("Toy_Garden/Tk_Piano_Jump", Passes);

        endTune();
        keepOutOfReach();
        co_await jumpOff({body().anchored().x + side() * characterActivityOffSet, LandingHeight});
    }

    void onClipEvent(const std::string& event) override {
        if (event != "Play_Audio") return;
        AudioControlNewCC::Instance().SetRandomAudioFromList("PianoActivity", rider().characterName());
        SpawnPartilcleControl::Instance().Pianopartilce(node(), placeOn(key()) + NotesAboveKey);
        key().need<Machine>().play("Struck");
        ++jumpCount;
        moveXTo(body(), placeOn(key()).x, Beat).ease(Ease::InOutQuart);
    }

    void tidy(bool interrupted) override {
        if (interrupted) endTune();
    }

private:
    Node& key() const { return keys_->child(pattern_[jumpCount % pattern_.size()] - 1); }
    Vec2 placeOn(const Node& key) const { return keys_->local() + key.local(); }

    void startTune() {
        setOwnTune(true);
        sound(BgPianoSound1 ? "BgPianoSound1" : "BgPianoSound2");
        BgPianoSound1 = !BgPianoSound1;
        PianoMusicpartilce->setActive(true);
    }

    void endTune() {
        setOwnTune(false);
        SpawnPartilcleControl::Instance().ReleasePianoParticle();
        PianoMusicpartilce->setActive(false);
    }

    Child<Node> keys_{this, "Keys"}, PianoMusicpartilce{this, "Music_note_infinite"};
    Pattern pattern_ = FromMiddle;
    std::size_t jumpCount = 0; // in this visit
    bool BgPianoSound1 = false;
};

const ComponentType<PianoActivity> type{"PianoActivity"};
const Registered<GardenPiece> piece{{.place = 6220, .path = "Templates/Garden/Piano"}};

} // namespace
} // namespace abacoro::garden
