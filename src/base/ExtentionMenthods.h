// Small operations that the whole app shares.
#pragma once

#include <random>
#include <string_view>
#include <utility>

#include "base/Stage.h"
#include "stage/scene/Node.h"
#include "stage/scene/World.h"

namespace abacoro::ExtentionMenthods {

// Puts any list in random order, every order being equally likely.
template <class List> void Shuffle(List& list, std::mt19937& source = world().chance) {
    for (std::size_t left = list.size(); left > 1; --left) {
        const std::size_t drawn = std::uniform_int_distribution<std::size_t>(0, left - 1)(source);
        if (drawn != left - 1) std::swap(list[drawn], list[left - 1]);
    }
}

int TryParseInt(std::string_view Value, int defaultValueToReturn);
float TryParseFloat(std::string_view Value, float defaultValueToReturn);

// The node fills its parent as its anchors say, at full size.
void ResetRect(Node& node);

} // namespace abacoro::ExtentionMenthods
