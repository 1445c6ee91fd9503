// The garden's puffs, stars and notes. Each effect is made once, from "Objects/Particles/Garden/" and its name, and
// then moved to wherever it is wanted next.
#pragma once

#include <map>
#include <string>

#include "base/Bag.h"
#include "base/Singleton.h"

namespace abacoro::garden {

class SpawnPartilcleControl : public Singleton<SpawnPartilcleControl> {
public:
    // Starts the effect under `parent`, so far from the parent's pivot.
    void show(const std::string& name, Node& parent, Vec2 at = {}, float delay = 0);
    // Ends it, also if it still waits.
    void SetInActiveParticle(const std::string& particleName);

    // Notes rise from a key of the piano. No colour comes again before all have come.
    void Pianopartilce(Node& piano, Vec2 key);
    void ReleasePianoParticle();

private:
    Node* restart(const std::string& name, Node& parent, Vec2 at);

    std::map<std::string, Ref<Node>> pooledObjects;
    Bag<Color> ColorCode{{{0.94f, 1, 0}, {0.66f, 0, 1}, {1, 0, 0.87f}, {1, 0.32f, 0}, {0, 1, 0.22f}, {0, 0.8f, 1}}};
};

} // namespace abacoro::garden
