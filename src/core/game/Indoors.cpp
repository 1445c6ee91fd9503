#include "core/game/Indoors.h"

#include "stage/scene/Template.h"

namespace abacoro {
namespace {

const ComponentType<Indoors> type{"Indoors"};

} // namespace
} // namespace abacoro
