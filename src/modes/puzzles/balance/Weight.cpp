#include "modes/puzzles/balance/Weight.h"

#include "core/game/ParticleSpawner.h"
#include "stage/widgets/Picture.h"

namespace abacoro::puzzles::balance {

Text& textOf(const Node& weight) { return weight.need<Text>("Ans_Text"); }

void sparkle(Node& weight) { ParticleSpawner::Instance().Spawn("Balance/change-particle", weight); }

void takeLook(Node& weight, const Node& model) {
    weight.need<Picture>("Iron").setImage(model.need<Picture>("Iron").image());
    textOf(weight).style = textOf(model).style;
}

} // namespace abacoro::puzzles::balance
