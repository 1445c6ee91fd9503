#include "SmallGame.h"

#include "core/game/ScreenManager.h"
#include "core/navigation/GameMode.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

using namespace abacoro;

namespace {
const ComponentType<SmallGame> type{"SmallGame"};
const Registered<GameMode> mode{
    {.place = 1000, .screenName = "SmallGame", .next = calls(&SmallGame::OnNext), .close = calls(&SmallGame::OnClose)}};
} // namespace

void SmallGame::activated() {
    ScreenManager::Instance().CompletionCount = 1;
    next_->setActive(false);
    DropZone::OnResultSuccessfully.subscribe(*this, [this](Node&, Node&, bool) {
        next_->setActive(true);
        moveTo(*next_, {-75, 75}, 0.45f);
    });
}

void SmallGame::OnNext() {
    ScreenManager& rewards = ScreenManager::Instance();
    if (rewards.checkPreiousScreen()) rewards.DestroyPreviousScreens();
    if (rewards.isNextScreenSpecialScreen()) return rewards.SpawnSpecialScreen(node());
    ++rounds;
    next_->setActive(false);
}

Routine SmallGame::OnClose() {
    saysGoodbye = true;
    co_return;
}
