// Tovik answers pokes on his tummy, hands, legs and face, and poking on and on gets other answers.
#pragma once

#include <string>
#include <string_view>

#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro::house {

// Chooses the answer; the room in which he stands plays it. The areas lie below its node: "Templates/House/PokeAreas".
class Pokes : public Component {
public:
    void onDown(const Pointer& pointer) override;
    static bool wereTried(); // on this device

    struct Answer;
    struct BodyPart;

protected:
    virtual bool mayBePoked() const = 0;
    virtual void CallAnimationClip(const std::string& clip, std::string_view line) = 0;

private:
    Answer choose(const BodyPart& part);

    const BodyPart* lastPart_ = nullptr;
    int inARow_ = 0;
};

} // namespace abacoro::house
