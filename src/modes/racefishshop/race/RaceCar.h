// A friend in his car, in a garage, on the road or on the stage: his clips, and the car that rocks to them.
#pragma once

#include "base/Stage.h"
#include "modes/racefishshop/race/Rules.h"
#include "stage/figure/Figure.h"

namespace abacoro::racefishshop::race {

class RaceCar : public Component {
public:
    const Friend& driver() const;
    // Once, by the clip's name without the friend's prefix and "_N_", such as "Car_Idle".
    void play(std::string_view what);
    Event<std::string_view> played; // to its end, by the same name
    void fireJet();

    bool wheelsTurn = false;

protected:
    void created() override;
    void animate(float seconds) override;
    void deactivated() override { jet_->setActive(false); }

private:
    Child<Figure> figure_{this, "Chassis/Body/Driver"};
    Child<Node> tire1_{this, "Chassis/tire1"}, tire2_{this, "Chassis/tire2"}, jet_{this, "Chassis/On_Car"};
};

} // namespace abacoro::racefishshop::race
