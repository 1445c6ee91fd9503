#include "core/ParticleSpawner.h"

#include <algorithm>

#include "core/App.h"
#include "stage/Particles.h"
#include "stage/Template.h"

namespace abacoro {

namespace {
const Registered<ScenePart> part{manager<ParticleSpawner>(ScenePlace::Characters, "ParticleSpawn")};
}

Node* ParticleSpawner::Spawn(std::string_view effect, Node& parent, Vec2 local) {
    // Those that are over wait, hidden, below the pool's own node.
    Node* found = node().find(effect);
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
    call("Despawn", delay, [this, effect] {
        if (!effect) return; // it ended with its screen
        effect->setActive(false);
        effect->setParent(node(), Node::Keep::LocalPlace);
        std::erase_if(playing_, [&](const Ref<Node>& one) { return one == effect; });
    });
}

void ParticleSpawner::frame() {
    std::erase_if(playing_, [](const Ref<Node>& one) { return !one; });
    for (const Ref<Node>& one : std::vector(playing_)) {
        const std::vector<Particles*> parts = one->allInChildren<Particles>();
        if (one->isShown() && std::all_of(parts.begin(), parts.end(), [](const Particles* p) { return p->isOver(); }))
            Despawn(one);
    }
}

} // namespace abacoro
