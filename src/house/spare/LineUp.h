// Tovik's family or his friends, side by side. A spotlight goes from one to the next, in the order of the template,
// and each says hello.
#pragma once

#include "house/spare/Greeter.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro::house {

// Template attribute: family="yes". The family takes its time differently, and ends with the baby.
class LineUp : public Component {
public:
    void StartLightAnimation() { start(introduceAll()); }
    Event<> OnFinished; // the light has gone out behind the last one

    void read(const Attributes& attributes) override;

protected:
    void activated() override;

private:
    Routine introduceAll();
    Routine MoveSpotLightToOthercharacter(Ref<Greeter> next, bool isBaby);
    Routine greet(Ref<Greeter> member, bool isBaby);

    Child<Node> _SpotLight{this, "SpotLight"};
    Child<SoundSource> _src_audio{this, ""};
    bool isFamily_ = false;
};

} // namespace abacoro::house
