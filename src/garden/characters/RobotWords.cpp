// The words by which plays move the two about and ask what they are doing.
#include <sstream>

#include "garden/characters/Ground.h"
#include "garden/stations/Station.h"
#include "stage/base/Probe.h"

namespace abacoro::garden {
namespace {

GardenCharacter* characterNamed(const std::string& name) {
    for (GardenCharacter* who : world().canvas().allInChildren<GardenCharacter>())
        if (who->traits().figure == name) return who;
    return nullptr;
}

std::string whatDoes(const GardenCharacter& who) {
    if (who.station()) return who.station()->node().name();
    if (who.isInTheAir()) return "hanging";
    if (who.CurrentStatus() == Status::Intro) return "arriving";
    return who.CurrentStatus() == Status::Idle ? "standing" : "walking";
}

const Probe doing{"doing", [](std::string_view line) -> std::string {
                      std::string name, what;
                      std::istringstream(std::string(line)) >> name >> what;
                      const GardenCharacter* who = characterNamed(name);
                      if (!who) return name + " is not in the garden";
                      return whatDoes(*who) == what ? "" : "not " + what + " but " + whatDoes(*who);
                  }};

const Probe bring{"bring", [](std::string_view line) -> std::string {
                      std::string name;
                      float x = 0;
                      std::istringstream(std::string(line)) >> name >> x;
                      GardenCharacter* who = characterNamed(name);
                      if (!who || !who->IsCharcterIdleOrIdleWalking()) return name + " is not free";
                      stopTweens(who->node());
                      who->node().setAnchored({x, Band::BGLayer});
                      who->SetIdleState();
                      return {};
                  }};

} // namespace
} // namespace abacoro::garden
