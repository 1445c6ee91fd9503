// A weight with a number, on the plank or in the row: a node made from "Templates/Balance/Weight".
#pragma once

#include "base/Stage.h"
#include "stage/scene/Node.h"
#include "stage/text/Text.h"

namespace abacoro::puzzles::balance {

Text& textOf(const Node& weight);
void sparkle(Node& weight); // for a new number
void takeLook(Node& weight, const Node& model);

} // namespace abacoro::puzzles::balance
