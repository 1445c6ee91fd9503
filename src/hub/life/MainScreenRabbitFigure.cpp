#include "hub/life/MainScreenRabbitFigure.h"

#include "hub/life/CharacterIntroController.h"
#include "hub/life/HubVoice.h"
#include "hub/life/Pastime.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::hub {
namespace {
const ComponentType<MainScreenRabbitFigure> type{"MainScreenRabbitFigure"};

constexpr float EntryAfter = 0.5f;
} // namespace

void MainScreenRabbitFigure::startCharacterAnimation() {
    RabbitSkeletonPlayer->clipEvent.subscribe(*this, [this](const std::string&, const std::string& event) {
        HubVoice& voice = *node().getInParents<HubVoice>();
        if (event == "Rabbit_Lipsing") voice.speak("RabbitIntro");
        if (event == "Rabbit_Smiling") voice.speak("RabbitLaugh");
    });
    node().setAnchored({outOfSight(node()), 0});
    start(introduce());
}

Routine MainScreenRabbitFigure::introduce() {
    const float hopping = RabbitSkeletonPlayer->length("Entry");
    co_await seconds(EntryAfter);
    hopTo(0, hopping);
    co_await seconds(hopping);
    co_await RabbitSkeletonPlayer->playToEnd("Intro");
    endCharacterAnimation(hopping);
}

void MainScreenRabbitFigure::endCharacterAnimation(float seconds) {
    CharacterIntroController::Instance().AgainCounterForAnimation(CharacterIntroController::Character::Rabbit);
    hopTo(outOfSight(node()), seconds);
    call("gone", seconds, [this] { node().destroy(); });
    stopAll();
}

void MainScreenRabbitFigure::hopTo(float x, float seconds) {
    RabbitSkeletonPlayer->play("Entry");
    hubEffect(*this, "matchJumpSound");
    stopTweens(node());
    moveXTo(node(), x, seconds).ease(Ease::InOutSine);
}

} // namespace abacoro::hub
