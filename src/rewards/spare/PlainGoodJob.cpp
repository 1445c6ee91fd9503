// A plainer praise for a game's screen: a ribbon, balloons, fireworks and the game's own Mirel; then the game offers
// Next. It is not among the rewards that come.
#include "base/InputController.h"
#include "content/sound/BgmusicChange.h"
#include "core/game/GamePlayCloseHandling.h"
#include "core/game/HelpingHand.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/animals/RabbitRunning.h"
#include "core/game/effects/BalloonPanel.h"
#include "core/navigation/GameUIController.h"
#include "data/Keys.h"
#include "stage/scene/Template.h"

namespace abacoro::rewards {
namespace {

// Seconds.
constexpr float PraiseAfter = 1.4f, NextComes = 0.2f, FireworksApart = 3;
constexpr Vec2 FireworksAt{0, 80};
// Set at any pop, not only in a second show.
constexpr const char* HasPoppedKey = "IsPopBalloonInSecondShow";

class goodjob_old : public Component {
protected:
    void created() override { balloons_->tapped.subscribe(*this, &goodjob_old::PopBalloon); }
    // Others can tell from this flag that the praise is up; deactivated takes it back.
    void activated() override { GameUIController::Instance().isGoodJobScreenPresent = true; }
    void started() override { start(StartAnimation()); }
    void deactivated() override {
        // At the end of the scene the shared objects may be gone, so each is tested before use.
        if (GameUIController* screens = GameUIController::existing()) screens->isGoodJobScreenPresent = false;
        if (BgmusicChange* music = BgmusicChange::existing()) music->start(music->StartPlayAgain());
        RabbitRunning* mirel = RabbitRunning::existing();
        // Mirel belongs to the game and not to this screen, so the dance begun in StartAnimation
        // has to be ended here, but only while the figure is shown.
        if (mirel && mirel->RabbitSkelaton->node().isShown()) mirel->RabbitMoveAfterGoodJOb();
    }

private:
    Routine StartAnimation() {
        speech_.effect("Ribbon_Entry");
        start(BgmusicChange::Instance().GoodJobBgMusic());
        start(tovik().GoodJobAnimation());
        Ribbon->setActive(true);
        co_await seconds(PraiseAfter);
        speech_.say("Good Job");
        RabbitRunning::Instance().GoodJobDance();
        // Not awaited, since it does not end by itself; the lines below would not be reached.
        start(fireworks());
        // Awaited, so that the hand does not point at a balloon still on its way up.
        co_await balloons_->MoveBalloonTop();
        // The hand comes the first time, and from then on until a balloon has been popped.
        if (Storage::getInt(keys::BalloonHandSeen) == 0 || Storage::getInt(HasPoppedKey) == 0)
            hand_.tap(balloons_->node().need("Balloon_1"));
        // The fuller praise screen reads the same key, so after this its hand no longer comes.
        Storage::set(keys::BalloonHandSeen, 1);
        if (GamePlayCloseHandling* frame = GamePlayCloseHandling::existing()) frame->showNext(NextComes);
    }

    Routine fireworks() {
        for (;;) {
            speech_.effect("ConfettiBlast");
            if (Node* sky = ParticleSpawner::Instance().Spawn("blast_color_fireworks", node(), FireworksAt))
                sky->toBack();
            // Besides the spacing, this is where the endless loop lets the rest go on.
            co_await seconds(FireworksApart);
        }
    }

    void PopBalloon(int balloon) {
        // fade is asked only while input is free; a balloon it turns down neither hides the hand
        // nor counts as popped.
        if (!InputController::canInput() || !balloons_->fade(balloon)) return;
        hand_.hide();
        Storage::set(HasPoppedKey, 1);
    }

    Child<Node> Ribbon{this, "Ribbon"};
    Child<BalloonPanel> balloons_{this, "BesideMirel/BalloonPanel"};
    Speech speech_{*this};
    HelpingHand hand_{*this};
};

const ComponentType<goodjob_old> type{"goodjob_old"};

} // namespace
} // namespace abacoro::rewards
