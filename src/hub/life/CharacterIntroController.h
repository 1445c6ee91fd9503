// Whose turn it is to say who they are. At each visit of the home screen Tovik and Mirel do so once, some seconds
// apart, and who goes first changes from visit to visit. It only tells who is due: the figures find the moment, and
// report the end.
#pragma once

#include <optional>
#include <vector>

#include "base/Singleton.h"

namespace abacoro::hub {

class CharacterIntroController : public Singleton<CharacterIntroController> {
public:
    enum class Character { Lion, Rabbit };

    void StartAnimationFromMainScreen();
    void StopAnimationFromMainScreen();
    bool isDue(Character who) const { return due_ == who; }
    // This one's introduction is over. A greeting out of turn changes nothing.
    void AgainCounterForAnimation(Character who);

protected:
    void activated() override;
    void deactivated() override { StopAnimationFromMainScreen(); }

private:
    void pickAfter(float seconds);
    void StartFirstAnimation();

    std::vector<Character> lstCharacterName; // still to come in this visit
    Character firstShowCharName = Character::Rabbit;
    std::optional<Character> due_;
};

} // namespace abacoro::hub
