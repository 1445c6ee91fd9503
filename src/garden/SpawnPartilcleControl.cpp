#include "garden/SpawnPartilcleControl.h"

#include "garden/BackGroundMoving.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Particles.h"

namespace abacoro::garden {
namespace {

const ComponentType<SpawnPartilcleControl> type{"SpawnPartilcleControl"};

const std::string Folder = "Objects/Particles/Garden/";
constexpr int InFrontOfAll = 27;
} // namespace

Node* SpawnPartilcleControl::restart(const std::string& name, Node& parent, Vec2 at) {
    Ref<Node>& effect = pooledObjects[name];
    if (!effect) effect = spawn(Folder + name, parent); // also when it has gone with its last parent
    if (!effect) return nullptr;
    effect->setActive(false);
    effect->setParent(parent, Node::Keep::LocalPlace);
    effect->setLocal(at);
    setOrder(*effect, InFrontOfAll);
    effect->setActive(true);
    return effect.get();
}

void SpawnPartilcleControl::show(const std::string& name, Node& parent, Vec2 at, float delay) {
    if (delay > 0)
        call(name, delay, [this, name, parent = Ref<Node>(parent), at] {
            if (parent) restart(name, *parent, at);
        });
    else
        restart(name, parent, at);
}

void SpawnPartilcleControl::SetInActiveParticle(const std::string& particleName) {
    cancelCalls(particleName);
    if (const Ref<Node>& effect = pooledObjects[particleName]) effect->setActive(false);
}

void SpawnPartilcleControl::Pianopartilce(Node& piano, Vec2 key) {
    Node* notes = restart("PianoParticle", piano, key);
    if (!notes) return;
    setOrder(*notes, piano.order); // behind the player, whose face they would cover
    const Color color = ColorCode.drawForShow();
    for (Particles* particles : notes->allInChildren<Particles>()) particles->tint = color;
}

void SpawnPartilcleControl::ReleasePianoParticle() { SetInActiveParticle("PianoParticle"); }

} // namespace abacoro::garden
