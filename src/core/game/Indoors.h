// Marks a backdrop as a room, so that visitors bring nothing that only grows outside.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro {

class Indoors : public Component {};

} // namespace abacoro
