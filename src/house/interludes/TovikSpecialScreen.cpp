// Tovik's interlude between two tasks: peek-a-boo, a balloon or kangaroo jumps, all three in turn.
#include "base/Bag.h"
#include "core/game/ScreenManager.h"
#include "house/interludes/Interlude.h"
#include "stage/scene/Template.h"

namespace abacoro::house {
namespace {

Bag<_TovikState> shows{{_TovikState::Jump, _TovikState::PeekBoo, _TovikState::BalloonRelease}};

class TovikSpecialScreen : public Interlude {
protected:
    void started() override { start(StartTovikAnimation()); }

private:
    Routine StartTovikAnimation() {
        endDance();
        co_await seconds(1);
        acts().StartShow(shows.draw(), node());
    }
};

const ComponentType<TovikSpecialScreen> type{"TovikSpecialScreen"};
const Registered<RewardScreen> reward{{.place = 1, .name = "TovikSpecialScreen", .chances = 3}};

} // namespace
} // namespace abacoro::house
