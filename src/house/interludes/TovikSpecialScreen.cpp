// Tovik's interlude between two tasks: peek-a-boo, a balloon or kangaroo jumps, all three in turn.
#include "base/ExtentionMenthods.h"
#include "core/game/ScreenManager.h"
#include "house/interludes/Interlude.h"
#include "stage/scene/Template.h"

namespace abacoro::house {
namespace {

class TovikSpecialScreen : public Interlude {
protected:
    void started() override { start(StartTovikAnimation()); }

private:
    Routine StartTovikAnimation() {
        endDance();
        ScreenManager& rewards = ScreenManager::Instance();
        int& turn = rewards.TovikSpecialScreenCounter;
        if (turn == 0) ExtentionMenthods::Shuffle(rewards.SpecialScreenList);
        co_await seconds(1);
        const int drawn = rewards.SpecialScreenList[std::size_t(turn)];
        turn = (turn + 1) % int(rewards.SpecialScreenList.size());
        const _TovikState show = drawn == 1   ? _TovikState::PeekBoo
                                 : drawn == 2 ? _TovikState::BalloonRelease
                                              : _TovikState::Jump;
        acts().StartShow(show, node());
    }
};

const ComponentType<TovikSpecialScreen> type{"TovikSpecialScreen"};
const Registered<RewardScreen> reward{{.place = 1, .name = "TovikSpecialScreen"}};

} // namespace
} // namespace abacoro::house
