// The words with which a play gets round the hill.
#include "base/ExtentionMenthods.h"
#include "modes/tracksnow/snow/FunSnowMode_MainContent.h"
#include "stage/base/Probe.h"

namespace abacoro::tracksnow::snow {
namespace {

const Ref<FunSnowMode_MainContent>& hill = FunSnowMode_MainContent::instance;

// "snow-sums 4 in 200": takes the largest snowball that fits, again and again, until so many sums are made.
const Probe sums{"snow-sums", [](std::string_view wanted) -> std::string {
                     if (!hill) return "the snowy hill is not open";
                     const int made = hill->sums().correctAnsCount();
                     if (made == ExtentionMenthods::TryParseInt(wanted, -1)) return "";
                     for (int number = hill->sums().sum().missing(); number > 0; --number)
                         if (JumpHelper* ball = hill->panel().ballWith(number)) {
                             ball->press();
                             break;
                         }
                     return std::to_string(made) + " sums are made";
                 }};

// "snow-throw in 30": taps somebody at whom Tovik can throw.
const Probe toss{"snow-throw", [](std::string_view) -> std::string {
                     Node* target = hill ? hill->playSection().target() : nullptr;
                     if (!target) return "nobody can be hit";
                     target->need<Button>().press();
                     return "";
                 }};

// "snow-throw-as tovikHitOther": one of the two throws that no tap asks for, at the snowman.
const Probe spareToss{"snow-throw-as", [](std::string_view name) -> std::string {
                          if (!hill) return "the snowy hill is not open";
                          const bool laughs = name == "tovikHitsGorvoPeng";
                          if (!laughs && name != "tovikHitOther") return "there is no such throw";
                          TovikAnimation::instance->ThrowSnowBall(
                              laughs ? ThrowType::tovikHitsGorvoPeng : ThrowType::tovikHitOther,
                              hill->playSection().node().need<CastMember>("SnowMan").hitPos());
                          return "";
                      }};

} // namespace
} // namespace abacoro::tracksnow::snow
