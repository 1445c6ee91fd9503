// "act NAME" begins something that is ready for any screen, but that none of the app's begins.
#include <map>

#include "core/game/animals/RabbitRunning.h"
#include "core/game/animals/Rabbit_Gameplay.h"
#include "core/spare/LeafAnimation.h"
#include "stage/base/Probe.h"
#include "stage/scene/World.h"

namespace abacoro {
namespace {

LeafAnimation& leaves() { return world().canvas().findDeep("LeafCurtain")->need<LeafAnimation>(); }

const std::map<std::string_view, void (*)()> Acts{
    {"CloseLeaf", [] { leaves().CloseLeaf(); }},
    {"OpenLeaf", [] { leaves().OpenLeaf(); }},
    {"CloseAndOpenLeaf", [] { leaves().CloseLeaf(true, 2); }},
    {"RabbitEntry", [] { Rabbit_Gameplay::existing()->RabbitEntry(1); }},
    {"OnRightMatch", [] { Rabbit_Gameplay::existing()->OnRightMatch(); }},
    {"RabbitPassWithJump", [] { RabbitRunning::Instance().RabbitPassWithJump(); }},
};

const Probe act{"act", [](std::string_view name) -> std::string {
                    if (!Acts.contains(name)) return "there is no such act";
                    Acts.at(name)();
                    return "";
                }};

} // namespace
} // namespace abacoro
