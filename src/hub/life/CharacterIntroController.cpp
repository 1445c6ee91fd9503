#include "hub/life/CharacterIntroController.h"

#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {
const ComponentType<CharacterIntroController> type{"CharacterIntroController"};

constexpr float FirstAfter = 5, NextAfter = 10;
} // namespace

void CharacterIntroController::activated() {
    StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string&) {
        if (!due_) pickAfter(NextAfter);
    });
}

void CharacterIntroController::StartAnimationFromMainScreen() {
    if (!isActive()) return;
    lstCharacterName = {Character::Lion, Character::Rabbit};
    due_.reset();
    pickAfter(FirstAfter);
}

void CharacterIntroController::StopAnimationFromMainScreen() {
    lstCharacterName.clear();
    due_.reset();
    cancelCalls("StartFirstAnimation");
}

void CharacterIntroController::AgainCounterForAnimation(Character who) {
    if (!isDue(who)) return;
    due_.reset();
    pickAfter(NextAfter);
}

// Under another screen nobody is picked; the count begins anew when that has gone.
void CharacterIntroController::pickAfter(float seconds) {
    cancelCalls("StartFirstAnimation");
    if (!lstCharacterName.empty() && StackManager::Instance().GetPeekScreenName() == "MainScreen")
        call("StartFirstAnimation", seconds, [this] { StartFirstAnimation(); });
}

void CharacterIntroController::StartFirstAnimation() {
    due_ = lstCharacterName.front();
    if (lstCharacterName.size() == 2) {
        if (due_ == firstShowCharName) due_ = lstCharacterName.back();
        firstShowCharName = *due_;
    }
    std::erase(lstCharacterName, *due_);
}

} // namespace abacoro::hub
