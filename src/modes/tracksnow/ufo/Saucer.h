// The flying saucer with Tovik in it. It hovers at the place that its template gives it, and flies where it is told.
#pragma once

#include <vector>

#include "base/Stage.h"
#include "stage/figure/Figure.h"
#include "stage/widgets/Machine.h"

namespace abacoro::tracksnow::ufo {

class Saucer : public Component {
public:
    // It swoops in with Tovik, who goes home by himself when the saucer is hidden or removed.
    void enter();
    void blink(bool isRight) { machine_->trigger(isRight ? "RightAnswer" : "WrongAnswer"); }

    void takeOff();
    // It becomes a child of the track, and passes over these points of it; the last one it hits.
    Tween flyAlong(Node& track, std::vector<Vec2> points, float time);
    Tween leaveTrack(); // to the middle of the sky
    void circleHome();

protected:
    void created() override;
    void deactivated() override;
    void frame() override;

private:
    Child<Machine> machine_{this, ""};
    Child<Node> seat_{this, "UFO_Tovik/Seat"};
    Child<Node> dome_{this, "UFO_Tovik/Dome"};
    Child<Node> domeBack_{this, "UFO_Tovik/DomeBack"};
    Ref<Figure> pilot_;
    Ref<Node> sky_;
    Vec2 home_, domeAt_;
};

} // namespace abacoro::tracksnow::ufo
