#include "core/game/ParticleSpawner.h"

#include <algorithm>

#include "base/App.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Particles.h"

namespace abacoro {

namespace {
const Registered<ScenePart> part{manager<ParticleSpawner>(ScenePlace::Characters, "ParticleSpawn")};

bool isOver(const Node& effect) {
    const std::vector<Particles*> parts = effect.allInChildren<Particles>();
    return effect.isShown() && std::all_of(parts.begin(), parts.end(), [](const Particles* p) { return p->isOver(); });
}

// Those that are over wait, hidden, below the pool's own node. A name such as "Pyramid/Dust" is no path there.
Node* waiting(const Node& pool, std::string_view effect) {
    for (int i = 0; i < pool.childCount(); ++i)
        if (pool.child(i).name() == effect) return &pool.child(i);
    return nullptr;
}
} // namespace

Node* ParticleSpawner::Spawn(std::string_view effect, Node& parent, Vec2 local) {
    Node* found = waiting(node(), effect);
    if (found)
        found->setParent(parent, Node::Keep::LocalPlace);
    else if (!(found = spawn("Objects/Particles/" + std::string(effect), parent)))
        return nullptr;
    found->setName(std::string(effect));
    found->setScale(1);
    found->setTurn(0);
    found->setLocal(local);
    found->setActive(true);
    playing_.emplace_back(*found);
    return found;
}

void ParticleSpawner::Despawn(Ref<Node> effect, float delay) {
    call("Despawn", delay, [this, effect] { putBack(effect); });
}

void ParticleSpawner::putBack(Ref<Node> effect) {
    if (std::erase(playing_, effect) == 0 || !effect) return; // it went by itself, or with its screen
    effect->setActive(false);
    effect->setParent(node(), Node::Keep::LocalPlace);
}

void ParticleSpawner::frame() {
    std::erase_if(playing_, [](const Ref<Node>& one) { return !one; });
    for (std::size_t i = playing_.size(); i-- > 0;)
        if (isOver(*playing_[i])) putBack(playing_[i]);
}

} // namespace abacoro
