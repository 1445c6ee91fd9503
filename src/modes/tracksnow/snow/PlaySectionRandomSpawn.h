// The foot of the hill. It brings its cast on stage one by one, and shows a child who has never thrown whom to tap.
#pragma once

#include <vector>

#include "core/game/HelpingHand.h"
#include "modes/tracksnow/snow/CastMember.h"

namespace abacoro::tracksnow::snow {

class PlaySectionRandomSpawn : public Component {
public:
    void Init();
    // Everybody is gone at once.
    void StopAll();
    void noteThrow();
    // Somebody in full view at whom a tap would make Tovik throw: where to tap.
    Node* target() const;

protected:
    void created() override;
    void started() override;

private:
    Routine gather();
    Routine SpawnRandomly();
    Routine help();

    std::vector<Ref<CastMember>> interactableObjects_;
    std::size_t count_ = 0;
    HelpingHand hand_{*this};
};

} // namespace abacoro::tracksnow::snow
