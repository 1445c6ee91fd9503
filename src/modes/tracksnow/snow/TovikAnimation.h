// Tovik on the snowy hill: he cheers and climbs while the child adds, rides down, and throws snowballs at whoever is
// tapped. His fifth throw is followed by one at the viewer.
#pragma once

#include "modes/tracksnow/snow/Acting.h"
#include "stage/widgets/Controls.h"

namespace abacoro::tracksnow::snow {

enum class ActiveSlideDownObject { Ski, Sled1, Sled2 };
// The first two hit him; after the others he laughs in one of two ways, or not at all.
enum class ThrowType { tovikHitbyTree, tovikHitbyMirel, tovikHitsGorvoPeng, tovikHitsBunny, tovikHitOther };

class TovikAnimation : public Component {
public:
    static inline Ref<TovikAnimation> instance;

    // ---- on the way up and down
    void TovikIdle();
    void RightAniamtion();
    void WrongAniamtion();
    void TovikClimbHill();
    void TovikClimbHillFinal();
    void SlideDownHill(ActiveSlideDownObject vehicle);
    void EndSlideDownHill();

    // ---- at the foot of the hill
    // From the end of the ride until the fifth throw.
    bool allowInput() const { return allowInput_; }
    // Can be waited for: it ends when the ball has landed on that point. The throw goes on if the one who waits leaves.
    RunningRoutine ThrowSnowBall(ThrowType type, Node& hitPos);
    // A ball comes at him from this point of the canvas.
    RunningRoutine getHit(ThrowType by, Vec2 from);

    Event<> threw;
    Event<const Node&> HitSomething; // the point that was hit
    Event<Vec2> threwAtViewer;       // from this point of the canvas

protected:
    void created() override;

private:
    Routine throwing(ThrowType type, Ref<Node> hitPos);
    Routine beingHit(ThrowType by, Vec2 from);
    Routine EndScreenAnimation();
    Routine leaveSled(Ref<Node> sled, float way, float time);
    void OnTovikClick();
    Vec2 hand() const;

    Child<Figure> figure_{this, "Figure"};
    Child<IdleRotation> idling_{this, "Figure"};
    Child<ClipSounds> sounds_{this, "Figure"};
    Child<Button> touch_{this, "Touch"};
    Child<Node> spray_{this, "Tovik_SLider_Snow_2"};
    Child<Node> sled1_{this, "sled1"}, sled2_{this, "sled2"};
    Speech speech_{*this};

    ActiveSlideDownObject vehicle_ = ActiveSlideDownObject::Ski;
    int rightAnimationCount_ = 0, wrongAnimationCount_ = 0;
    int throws_ = 0, landings_ = 0;
    bool allowInput_ = false, isAtViewer_ = false;
};

} // namespace abacoro::tracksnow::snow
