#include "modes/puzzles/balance/Swings.h"

namespace abacoro::puzzles::balance {
namespace {

using stage::Ease;

constexpr float Waiting = 12, Tremble = 2, Dip = -12, DeepDip = -20, TooLightDip = 20; // degrees
constexpr float Tips = 0.4f, Bobs = 0.2f;                                              // seconds
constexpr int HeavyFrom = 5;

Tilt bob(float degrees) { return {degrees, Bobs, Ease::InOutQuad}; }

} // namespace

Swing swingToWaiting() { return {{Waiting, Tips, Ease::OutBack}}; }

Swing swingForRight(int times, bool staysLevel) {
    Swing swing{{0, Tips, Ease::OutBack}};
    for (int i = 0; i < times; ++i) swing.insert(swing.end(), {bob(Tremble), bob(-Tremble)});
    swing.push_back(bob(0));
    if (!staysLevel) swing.push_back({Waiting, Tips, Ease::OutQuad});
    return swing;
}

Swing swingForWrong(int times, int picked, int answer) {
    const bool isTooLight = picked < answer;
    const float dip = isTooLight ? TooLightDip : picked < HeavyFrom ? Dip : DeepDip;
    const float back = isTooLight ? Waiting : -Tremble;
    Swing swing{{dip, Tips, Ease::OutQuad}, bob(back)};
    for (int i = 0; i < times; ++i) swing.insert(swing.end(), {bob(dip), bob(back)});
    swing.push_back({Waiting, Tips, Ease::OutQuad});
    return swing;
}

} // namespace abacoro::puzzles::balance
