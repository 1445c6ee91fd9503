// Nine balloons to pop in front of the honeycomb. What the child leaves pops by itself; then the celebration removes
// itself, and the game goes on.
#include "base/InputController.h"
#include "content/sound/BgmusicChange.h"
#include "core/game/GamePlayCloseHandling.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/game/Speech.h"
#include "core/game/effects/BalloonPanel.h"
#include "core/navigation/StackManager.h"
#include "stage/base/Probe.h"
#include "stage/scene/Template.h"

namespace abacoro::puzzles::additup {
namespace {

class AddItUpFun : public Component {
protected:
    void started() override;
    void deactivated() override;

private:
    Routine StartAnimation();
    void PopBalloon(int balloon);
    void finishAfter(float patience);
    Routine OnAutoNextButton(float patience);

    int popped_ = 0;
    bool fromAutoNext = false;
    Speech speech_{*this};
    Child<BalloonPanel> balloons_{this, "BalloonPanel"};
};

const ComponentType<AddItUpFun> type{"AddItUpFun"};
const Probe overScreen{"additup-balloons", [](std::string_view) -> std::string {
                           Node* screen = StackManager::Instance().PeekScreen();
                           return screen && spawn("Templates/AddItUp/AddItUpFun", *screen) ? "" : "no screen is open";
                       }};

// Seconds, each from the step before.
constexpr float BalloonsAfter = 1.5f, WaitsAfter = 3, Patience = 15, PopsApart = 0.1f, OverAfter = 4.5f;
constexpr int PopsToFinale = 8; // nobody has to hunt for the last one

void AddItUpFun::started() {
    InputController::EnableInput();
    balloons_->tapped.subscribe(*this, &AddItUpFun::PopBalloon);
    start(StartAnimation());
}

void AddItUpFun::deactivated() {
    if (BgmusicChange* music = BgmusicChange::existing()) music->StopTaskComplete23();
}

Routine AddItUpFun::StartAnimation() {
    start(tovik().GoodJobAnimation());
    speech_.say("Good Job");
    speech_.effect("shoutAudio");
    co_await seconds(BalloonsAfter);
    start(balloons_->MoveBalloonTop());
    co_await seconds(WaitsAfter);
    finishAfter(Patience);
}

void AddItUpFun::PopBalloon(int balloon) {
    if (!InputController::canInput() || !balloons_->pop(balloon)) return;
    ++popped_;
    finishAfter(Patience);
}

void AddItUpFun::finishAfter(float patience) {
    if (fromAutoNext) return;
    stop("OnAutoNextButton");
    start("OnAutoNextButton", OnAutoNextButton(popped_ < PopsToFinale ? patience : 0));
}

Routine AddItUpFun::OnAutoNextButton(float patience) {
    co_await seconds(patience);
    fromAutoNext = true;
    for (int balloon = 0; balloon < BalloonPanel::Count; ++balloon) {
        PopBalloon(balloon);
        co_await seconds(PopsApart);
    }
    co_await seconds(OverAfter);
    node().destroy();
    if (GamePlayCloseHandling* frame = GamePlayCloseHandling::existing()) frame->nextScreenShow();
}

} // namespace
} // namespace abacoro::puzzles::additup
