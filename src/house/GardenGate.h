// The way from a room of Tovik's into the garden, which comes in a pack of its own. It fetches the pack, shows how
// that stands, and puts the garden in the place of the room's screen.
#pragma once

#include <functional>

#include "base/Stage.h"
#include "stage/scene/Event.h"
#include "stage/widgets/Controls.h"

namespace abacoro::house {

// On the node that holds the button, "Templates/House/GardenGate", and the white cover.
class GardenGate : public Component {
public:
    std::function<bool()> isTovikFree; // given by the room; while he is not, taps do nothing
    Event<> OnPassage;                 // the cover begins to grow

protected:
    void created() override;
    void activated() override;
    void started() override;

private:
    void showGate();
    void OnClickToyGarden();
    void SpawnnewCCScreen();

    Child<Button> gate_{this, "GardenGate"};
    Child<Node> Whitetransition{this, "Whitetransition"};
};

} // namespace abacoro::house
