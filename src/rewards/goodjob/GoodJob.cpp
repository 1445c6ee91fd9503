// A reward between two rounds: a ribbon, balloons to pop, and friends who talk when they are tapped. It lasts as long
// as the child plays; then the last balloons pop by themselves and the friends say goodbye.
#include <algorithm>
#include <array>

#include "base/InputController.h"
#include "content/sound/BgmusicChange.h"
#include "core/game/HelpingHand.h"
#include "core/game/Hints.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/game/ScreenManager.h"
#include "core/game/effects/BalloonPanel.h"
#include "data/Counters.h"
#include "data/Keys.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {
namespace {

// Seconds, each from the step before.
constexpr float RibbonAfter = 1, PraiseAfter = 0.4f, BalloonsAfter = 1.5f, MirelAfter = 3, TansaAfter = 0.6f,
                GorvoAfter = 0.3f, HandAfter = 2.3f, HandStays = 4;
constexpr float EndsAfter = 10, PopsApart = 0.1f, GoodbyesApart = 1, MirelsGoodbye = 3, LeavingTakes = 0.45f;
constexpr float TapBlock = 1.5f, WordsAfter = 0.3f, TappedLeavesAfter = 2;
constexpr float MirelSlidesIn = 0.55f, FriendSlidesIn = 0.4f, SlidesOut = 0.5f, MirelStops = 0.1f, MirelsStep = 0.33f;
// Places.
constexpr float MirelIn = -134, MirelOut = 220, FriendOut = -620, RibbonOut = 120, BalloonsOut = 800;
constexpr Vec2 HandAt{72, 236};

constexpr int PopsToFinale = 8; // nobody has to hunt for the last one
constexpr int TapsToGoodbye = 3;
constexpr int VisitsWithHand = 3;
constexpr const char* VisitsKey = "Goodjob_HandAnima_Count";

// The bear and the cat come up from below, and wave when they speak.
struct Waver {
    const char *leadIn, *wave, *ending, *idle;
    std::array<int, TapsToGoodbye> waves; // at each tap
    float y;

    // The lead-in plays at once and the rest waits in line behind it. The bear's second tap (turn
    // 1) gives pose, loop, loop, ending, idle. turn must be below 3; greet sees to that.
    void perform(Figure& figure, std::size_t turn) const {
        figure.play(leadIn);
        for (int i = 0; i < waves[turn]; ++i) figure.queue(wave);
        figure.queue(ending);
        figure.queue(idle, true);
    }
};
constexpr Waver Bear{"Gorvo_Hi_Pose", "Gorvo_Hi_Loop", "Gorvo_Hi_Reve", "Gorvo_Idle", {1, 2, 1}, -124};
constexpr Waver Cat{"Tansa_Hi_Pose", "Tansa_Hi_Loop", "Tansa_Hi_Reve", "Idle", {2, 2, 1}, -136};

// StartAnimation brings everybody on, and OnAutoNextButton sees them off after 10 quiet seconds.
// Pops and taps put that end off by starting it anew. popped_ tells whether it has to wait at all,
// and each friend's taps whether the goodbye is already said.
class goodjob : public Component {
protected:
    void created() override {
        balloons_->tapped.subscribe(*this, &goodjob::PopBalloon);
        for (Friend* each : {&tovik_, &gorvo_, &tansa_, &mirel_})
            each->button->clicked.subscribe(*this, [this, each] { onTapped(*each); });
    }
    void started() override {
        InputController::EnableInput();
        start(BgmusicChange::Instance().GoodJobBgMusic());
        // Counted before StartAnimation reads it, so the first visit reads as 1 and the hand can
        // come on visits 1 to 3.
        countUp(VisitsKey);
        start(StartAnimation());
    }
    void deactivated() override {
        // existing() may have nothing to give when the scene is torn down. The routine runs on the
        // music's own component, since this one is stopping.
        if (BgmusicChange* music = BgmusicChange::existing()) music->start(music->StartPlayAgain());
    }

private:
    struct Friend {
        Child<Button> button;
        std::array<const char*, TapsToGoodbye> lines; // the last one is the goodbye
        const Waver* waver = nullptr;
        int taps = 0;

        const SoundClip* line(std::size_t turn) const { return sounds().find(lines[turn]); }
        Node& node() const { return button->node(); }
        Figure& figure() const { return node().need<Figure>("Figure"); }
    };

    // ---- everybody comes

    Routine StartAnimation() {
        co_await seconds(RibbonAfter);
        start(tovik().GoodJobAnimation());
        Ribbon->setActive(true);
        speech_.effect("Ribbon_Entry");
        co_await seconds(PraiseAfter);
        speech_.say("Good Job");
        speech_.effect("shoutAudio");
        co_await seconds(BalloonsAfter);
        // Not awaited: the friends come 3 s after the balloons set off, wherever these are by
        // then.
        balloons_->start(balloons_->MoveBalloonTop());
        co_await seconds(MirelAfter);
        start("GoodJobDance", GoodJobDance());
        co_await seconds(TansaAfter);
        comeUp(tansa_);
        co_await seconds(GorvoAfter);
        comeUp(gorvo_);
        // The game's lion has his own node; this button is laid over the place where he stands now
        // and is switched on only here.
        tovik_.node().setPosition(tovik().node().position());
        tovik_.node().setActive(true);
        if (Storage::getInt(keys::BalloonHandSeen) == 0 && Storage::getInt(VisitsKey) <= VisitsWithHand)
            hints_.after(HandAfter, [this] { return hand_.pointAt(gorvo_.node(), HandStays, HandAt); });
        restartFinale();
    }

    // Only for friends with a waver, which holds their height.
    void comeUp(const Friend& one) {
        moveYTo(one.node(), one.waver->y, FriendSlidesIn).ease(Ease::OutBack);
        speech_.effect("peekaboo_In");
    }

    Routine GoodJobDance() {
        moveXTo(mirel_.node(), MirelIn, MirelSlidesIn);
        speech_.effect("DoubleJumpSound");
        co_await mirel_.figure().playToEnd("Dance_P");
        for (;;)
            for (const char* clip : {"Dance", "Dance", "Dance_EB"}) co_await mirel_.figure().playToEnd(clip);
    }

    // ---- the child plays

    void PopBalloon(int balloon) {
        if (!pop(balloon)) return;
        hand_.hide();
        // Once the finale pops, a balloon popped by the child no longer starts it over.
        if (!fromAutoNext) restartFinale();
    }
    bool pop(int balloon) {
        if (!InputController::canInput() || !balloons_->pop(balloon)) return false;
        ++popped_;
        return true;
    }

    void onTapped(Friend& one) {
        if (!InputController::canInput()) return;
        const int tap = ++one.taps;
        InputController::DisableInputForDelay(TapBlock);
        Storage::set(keys::BalloonHandSeen, 1);
        hideHand();
        // After the third tap a friend has nothing left to say. A fourth still puts the end off
        // while fewer than 8 balloons are popped, and the hand then points to a balloon instead;
        // with 8 or more popped it leaves the finale running.
        const bool hasSaidAll = tap > TapsToGoodbye, hasBalloons = popped_ < PopsToFinale;
        if (hasBalloons || !hasSaidAll) restartFinale();
        if (hasBalloons && hasSaidAll) start(hand_.pointAt(balloons_->left(), HandStays));
        // Taps 1 and 2 are answers, 3 is the goodbye. The lion has no waver and is not mirel_, so
        // his third tap says nothing.
        if (tap < TapsToGoodbye)
            greet(one, one.waver && tap > 1 ? WordsAfter : 0);
        else if (tap == TapsToGoodbye && one.waver)
            start(waveGoodbye(&one, WordsAfter, TappedLeavesAfter));
        else if (tap == TapsToGoodbye && &one == &mirel_)
            start(RabbitMoveAfterGoodJOb());
    }

    void greet(const Friend& one, float wordsAfter) {
        const auto turn = std::size_t(std::min(one.taps, TapsToGoodbye) - 1);
        speech_.say(one.line(turn), wordsAfter);
        if (one.waver) one.waver->perform(one.figure(), turn);
    }

    void hideHand() {
        hints_.stop();
        hand_.hide();
    }

    // ---- everybody goes

    void restartFinale() {
        stop("OnAutoNextButton");
        start("OnAutoNextButton", OnAutoNextButton());
    }

    Routine OnAutoNextButton() {
        // With 8 balloons popped there is no wait: the restart goes straight on to the rest.
        if (popped_ < PopsToFinale) co_await seconds(EndsAfter);
        fromAutoNext = true;
        hideHand();
        // Goes through all numbers; pop turns down those that are gone, though their 0.1 s passes
        // too.
        for (int balloon = 0; balloon < BalloonPanel::Count; ++balloon) {
            pop(balloon);
            co_await seconds(PopsApart);
        }
        co_await seconds(GoodbyesApart);
        for (Friend* each : {&gorvo_, &tansa_}) {
            if (!dismiss(*each)) continue;
            start(waveGoodbye(each, 0, GoodbyesApart));
            // By then this friend begins to leave and the next one speaks; one who is gone costs
            // no time.
            co_await seconds(GoodbyesApart);
        }
        if (dismiss(mirel_)) {
            start(RabbitMoveAfterGoodJOb());
            // This farewell takes 0.1 s, five steps of 0.33 s and 0.5 s of sliding, 2.25 s in all,
            // so the 3 s cover it.
            co_await seconds(MirelsGoodbye);
        }
        co_await seconds(GoodbyesApart - LeavingTakes);
        node().interactive = false;
        moveYTo(balloons_->node(), BalloonsOut, LeavingTakes).ease(Ease::InQuad);
        co_await moveYTo(*Ribbon, RibbonOut, LeavingTakes).ease(Ease::InBack);
        ScreenManager::Instance().OnCloseButtonPressed();
    }

    // False for one who has said goodbye already.
    static bool dismiss(Friend& one) { return std::exchange(one.taps, TapsToGoodbye) < TapsToGoodbye; }

    Routine waveGoodbye(const Friend* one, float wordsAfter, float leavesAfter) {
        greet(*one, wordsAfter);
        co_await seconds(leavesAfter);
        speech_.effect("characterOut");
        moveYTo(one->node(), FriendOut, SlidesOut).ease(Ease::InBack);
    }

    Routine RabbitMoveAfterGoodJOb() {
        // The dance is an endless loop and would go on setting its own clips over these.
        stop("GoodJobDance");
        co_await seconds(MirelStops);
        // string_view lets the comparison below go by the text, which pointers would not.
        for (const std::string_view clip : {"Dance_R", "R_Idle_Hi_Pose", "R_Idle_Hi_Loop", "R_Idle_Hi_Reve", "Idle"}) {
            mirel_.figure().play(clip);
            if (clip == "R_Idle_Hi_Loop") greet(mirel_, 0);
            co_await seconds(MirelsStep);
        }
        speech_.effect("characterOut");
        moveXTo(mirel_.node(), MirelOut, SlidesOut).ease(Ease::InBack);
    }

    Child<Node> Ribbon{this, "Ribbon"};
    Child<BalloonPanel> balloons_{this, "BalloonPanel"};
    // Two lines fill a list of three, so the last is null; onTapped does not ask for it.
    Friend tovik_{{this, "TovikTouch"}, {"tovik_1", "tovik_2"}}; // he belongs to the game, and stays
    Friend gorvo_{{this, "Friends/Gorvo"}, {"gorvo_1", "gorvo_2", "gorvo_bye"}, &Bear};
    Friend tansa_{{this, "Friends/Tansa"}, {"tansa_1", "tansa_2", "tansa_bye"}, &Cat};
    Friend mirel_{{this, "Mirel"}, {"mirel_1", "mirel_2", "mirel_bye"}};

    Speech speech_{*this};
    Hints hints_{*this};
    HelpingHand hand_{*this};

    int popped_ = 0;
    bool fromAutoNext = false; // the finale has begun to pop
};

const ComponentType<goodjob> type{"goodjob"};
const Registered<RewardScreen> reward{{.place = 9, .name = "GoodJob", .quietMusic = false}};

} // namespace
} // namespace abacoro::rewards
