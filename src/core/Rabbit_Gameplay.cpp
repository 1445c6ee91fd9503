#include "core/Rabbit_Gameplay.h"

#include "content/AssetDeliveryController.h"
#include "content/AudioManager.h"
#include "core/GameUIController.h"
#include "core/RabbitRunning.h"
#include "stage/Template.h"
#include "stage/Tween.h"

namespace abacoro {
namespace {
const ComponentType<Rabbit_Gameplay> type{"Rabbit_Gameplay"};
} // namespace

bool Rabbit_Gameplay::IsRabbitInScreen() {
    const Rabbit_Gameplay* atBoard = existing();
    const RabbitRunning* atReward = RabbitRunning::existing();
    return (atBoard && atBoard->RabbitSkeletonPlayer->node().isShown()) ||
           (atReward && atReward->RabbitSkelaton->node().isShown());
}

void Rabbit_Gameplay::RabbitEnterWithBoard(bool hasRoom) {
    if (IsRabbitInScreen()) return;
    const SoundClip* praise =
        AssetDeliveryController::LoadAudioFromContentPack(GoodJobCount++ % 2 == 0 ? "Good Job" : "well done");
    start(AudioManager::Instance().PlayClip(praise, 0.2f, SoundType::None));
    start("lookIn", lookIn(hasRoom));
}

Routine Rabbit_Gameplay::lookIn(bool hasRoom) {
    constexpr Vec2 Outside{500, 100};
    constexpr float FurtherIn = 90;
    const bool isNotch = GameUIController::isNotchDevice; // the cut-out would hide her
    Node& rabbit = RabbitSkeletonPlayer->node();
    rabbit.setAnchored(Outside);
    rabbit.setTurn(0);
    rabbit.setActive(true);
    RabbitSkeletonPlayer->clear();
    RabbitSkeletonPlayer->set("Enter_With_Board");
    moveXTo(rabbit, (isNotch ? 170 : 100) - (hasRoom ? FurtherIn : 0), 0.3f);
    turnTo(rabbit, isNotch ? 60 : 40, 0.3f);
    co_await seconds(RabbitSkeletonPlayer->length("Enter_With_Board"));
    turnTo(rabbit, 0, 0.5f);
    co_await moveXTo(rabbit, Outside.x, 0.5f).ease(Ease::Linear);
    rabbit.setActive(false);
}

} // namespace abacoro
