// Somebody or something at the foot of the hill. It comes on stage by being shown, and leaves by hiding itself.
#pragma once

#include "modes/tracksnow/snow/TovikAnimation.h"

namespace abacoro::tracksnow::snow {

class CastMember : public Component {
public:
    // Where a tap would make Tovik throw at it now, or null.
    virtual Node* openToThrow() const;
    // For the look behind the hill with which the game opens.
    virtual bool isThereAtFirst() const { return true; }
    // It pops out of the snow where it stays; the others have a long way.
    virtual bool isThereAtOnce() const { return false; }
    // Where snowballs land on it.
    virtual Node& hitPos() const { return node().need("HitPos"); }

protected:
    // Whoever overrides one of these calls it, too.
    void created() override;
    void deactivated() override;

    // By default Tovik throws, and `struck` follows when his ball has landed.
    virtual void tapped();
    virtual Routine struck() { co_return; }
    void beThrownAt(Node& hitPos);

    static TovikAnimation& hero() { return *TovikAnimation::instance; }
    // It does one thing at a time: this ends the one before.
    void act(Routine what);
    Routine goTo(float x, float speed);
    Routine leaveTo(float x, float speed);
    void popUp(float time); // out of the snow

    Child<Button> touch{this, "Touch"};
    Speech speech{*this};
    bool allowInput = false; // it is not busy
    bool isTarget = false;   // Tovik is throwing at it

private:
    Routine awaitBall(Ref<Node> hitPos);
};

} // namespace abacoro::tracksnow::snow
