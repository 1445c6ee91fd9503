#include "house/interludes/Interlude.h"

#include "core/game/Demonstration.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/navigation/StackManager.h"

namespace abacoro::house {

void Interlude::activated() {
    StackManager::OnLeaveGame.subscribe(*this, [this](const std::string&) { setOn(false); });
}

void Interlude::endDance() {
    if (!Demonstration::isFromDemoScreen) start(tovik().DanceReverse());
}

} // namespace abacoro::house
