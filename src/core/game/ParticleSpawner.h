// The app's one pool of effects: confetti, sparkles, trails, smoke. Each is a template below "Objects/Particles/".
#pragma once

#include <string>
#include <string_view>

#include "base/Singleton.h"

namespace abacoro {

class ParticleSpawner : public Singleton<ParticleSpawner> {
public:
    // An effect that begins now, on this node. It goes back to the pool when it is over, or with Despawn. Null, with a
    // line in the log, if there is no such effect.
    Node* Spawn(std::string_view effect, Node& parent, Vec2 local = {});
    void Despawn(Ref<Node> effect, float delay = 0);

protected:
    void frame() override;

private:
    void putBack(Ref<Node> effect);
    struct Effect {
        std::string path; // such as "Gift/gift_star"; the node bears the last part of it
        Ref<Node> node;
        bool waits = false; // hidden, below the pool's own node
    };
    std::vector<Effect> all_;
};

} // namespace abacoro
